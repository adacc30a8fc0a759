/*
 * Looks a password up in this run's override first, then in the protected store, then in the old
 * record, and moves the old record's copy into the store step by step.
 */
#include "front/RememberedPassword.h"

#include "host/Secrets.h"
#include "host/Store.h"

namespace vestarn {

using namespace host;

bool RememberedPassword::isKnown() const { return secrets::isRead(name_); }

std::string RememberedPassword::get() const
{
	if (!inThisRun_.empty())
		return inThisRun_;
	if (const MaybeText kept = secrets::get(name_))
		return *kept;
	return old_.read().value_or("");
}

bool RememberedPassword::isRefused() const { return secrets::isRefused(name_); }

void RememberedPassword::lookAgain() const { secrets::lookAgain(name_); }

void RememberedPassword::keep(const std::string& password, secrets::Texts beside,
							  const std::function<void()>& whenKept)
{
	inThisRun_.clear();
	beside[name_] = password;
	secrets::keep(beside, whenKept);
	// moveOld() then runs again: it finds the new password in the store, does not overwrite it,
	// and only erases the old copy.
	isMoved_ = false; // an old one is still to be erased
}

void RememberedPassword::forget()
{
	inThisRun_.clear();
	old_.erase();
	store::flush();
	secrets::forget(name_);
}

void RememberedPassword::moveOld()
{
	if (isMoved_ || !isKnown())
		return;
	const MaybeText old = old_.read();
	if (old && !secrets::get(name_))
		secrets::keep(name_, *old);
	// The old copy stays until the store has really written its own, so a failure in between loses
	// nothing; a later step tries again.
	if (old && !secrets::isWritten(name_))
		return;
	if (old) {
		old_.erase();
		store::flush();
	}
	isMoved_ = true;
}

} // namespace vestarn
