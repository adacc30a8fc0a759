#pragma once

#include <functional>
#include <list>
#include <string>

#include "core/Text.h"

namespace vestarn::host::store {

struct Change {
	enum Kind { puts, putsIfMissing, removes, putsPicture, removesPictures };

	Kind kind;
	std::string key, text; // empty where the kind needs none
};

/** What the file has not taken yet: it holds in this client alone. */
class Unwritten {
public:
	/** In place of the last one about the same key. Where pictures take too much memory, the oldest go. */
	void add(const Change& change);

	/** The text by now, empty once it is removed. None where only the file knows. */
	MaybeText find(const std::string& key) const;

	/** The pictures that the file still holds count as gone. */
	bool removesPictures() const;

	/**
	 * Keeps what `write` refuses. One that is too large for the disk keeps no other one back. Pictures come
	 * last, and only one at a time, for whoever reads or stores in the meantime has to wait.
	 */
	void giveTo(const std::function<bool(const Change&)>& write);
	bool isEmpty() const { return changes_.empty(); }

private:
	void dropOldPictures();

	std::list<Change> changes_; // the oldest first, and the pictures behind all others
};

} // namespace vestarn::host::store
