/*
 * Holds changes until a writer accepts them, at most one for each key, with pictures kept at the
 * tail of the list. The first picture found is thus the oldest and starts the run of all of them,
 * which both the size limit and the hand-over rely on.
 */
#include "host/Unwritten.h"

#include <algorithm>

namespace vestarn::host::store {

namespace {

constexpr std::size_t mostBytes = 16 << 20; // of pictures

bool isPicture(const Change& change) { return change.kind == Change::putsPicture; }

} // namespace

void Unwritten::add(const Change& change)
{
	changes_.remove_if([&](const Change& each) {
		return each.key == change.key || (change.kind == Change::removesPictures && isPicture(each));
	});
	changes_.insert(isPicture(change) ? changes_.end() : std::ranges::find_if(changes_, isPicture), change);
	dropOldPictures();
}

void Unwritten::dropOldPictures()
{
	auto oldest = std::ranges::find_if(changes_, isPicture);
	std::size_t size = 0;
	for (auto each = oldest; each != changes_.end(); ++each)
		size += each->text.size();
	// With pictures of 10, 4 and 4 MiB the sum is 18, so the first goes and 8 remain. A single
	// picture above the limit is dropped too.
	for (; size > mostBytes; oldest = changes_.erase(oldest))
		size -= oldest->text.size();
}

MaybeText Unwritten::find(const std::string& key) const
{
	const auto found = std::ranges::find(changes_, key, &Change::key);
	return found == changes_.end() ? MaybeText() : found->text;
}

bool Unwritten::removesPictures() const
{
	return std::ranges::count(changes_, Change::removesPictures, &Change::kind) > 0;
}

void Unwritten::giveTo(const std::function<bool(const Change&)>& write)
{
	changes_.remove_if([&](const Change& each) { return !isPicture(each) && write(each); });
	if (!changes_.empty() && isPicture(changes_.front()) && write(changes_.front()))
		changes_.pop_front();
}

} // namespace vestarn::host::store
