#pragma once

#include <functional>
#include <string>

#include "core/Text.h"
#include "host/Secrets.h"

namespace vestarn {

/**
 * A remembered password lies in the protected store, under the name of its record. An earlier client wrote it
 * into the record itself: from there it is moved.
 */
class RememberedPassword {
public:
	struct InRecord {
		std::function<MaybeText()> read;
		std::function<void()> erase;
	};

	RememberedPassword(std::string name, InRecord old) : name_(std::move(name)), old_(std::move(old)) {}

	/** False while the store has not answered, for it may have to ask the player. */
	bool isKnown() const;

	/** Empty when none is remembered. */
	std::string get() const;

	/** So far it would be lost with the client. */
	bool isRefused() const;

	/** Another client may have kept one since. */
	void lookAgain() const;

	/** What stands `beside` it, such as whose it is, is kept with it or not at all. */
	void keep(
		const std::string& password, host::secrets::Texts beside = {},
		const std::function<void()>& whenKept = [] {});
	void forget();

	/** Another one stays remembered. */
	void useInThisRun(const std::string& password) { inThisRun_ = password; }

	/** In each step: what the record still holds goes over to the store, and only then out of the record. */
	void moveOld();

private:
	const std::string name_;
	const InRecord old_;
	bool isMoved_ = false;
	std::string inThisRun_; // in its place, unless empty
};

} // namespace vestarn
