#pragma once

#include <stdexcept>
#include <string>

namespace vestarn {

/**
 * One operation has failed. A guard around it drops the failure and the client goes on, so everything that
 * can go wrong with data from outside throws one of this family instead of being undefined.
 */
struct Failure : std::runtime_error {
	using std::runtime_error::runtime_error;
};

struct MissingObject : Failure {
	using Failure::Failure;
};

struct OutOfRange : Failure {
	using Failure::Failure;
};

struct DivisionByZero : Failure {
	DivisionByZero() : Failure("division by zero") {}
};

struct BadNumber : Failure {
	using Failure::Failure;
};

/** A read past the end of a message, a record or a file. */
struct EndOfData : Failure {
	EndOfData() : Failure("read past the end") {}
};

struct MissingResource : Failure {
	using Failure::Failure;
};

/** Ends the body of a script at a wait: its login is over or the client quits. No failure: guards let it
 * through. */
struct ScriptStopped {};

// Out of line, so that the checks themselves stay small enough to be inlined.
[[noreturn]] void missingObject(const char* type);
[[noreturn]] void outOfRange(long long index, long long length);

} // namespace vestarn
