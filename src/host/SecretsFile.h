#pragma once

#include "host/Secrets.h"

/**
 * The secrets that no key ring has taken. They are encrypted and their key lies outside the data folder, so
 * that a copied or shared data folder tells nothing. One thread at a time.
 */
namespace vestarn::host::secretsFile {

using secrets::Texts;

/** Other clients wait with theirs as long as this one lives: what they keep meanwhile would be lost. */
class Turn {
public:
	Turn();
	~Turn();
	Turn(const Turn&) = delete;
	Turn& operator=(const Turn&) = delete;

private:
	const int folder_;
};

/** None of a file that can't be decrypted. */
Texts read();

/** Throws a Failure when the file is still the old one. */
void write(const Texts& texts);

} // namespace vestarn::host::secretsFile
