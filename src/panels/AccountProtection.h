#pragma once

/** The code that protects an account: six digits, the first of them no 0. */
namespace vestarn::AccountProtection {

/** Costs money, which the player is asked about first. */
void enable();
void unlock();
void changeCode();
void cancel();

} // namespace vestarn::AccountProtection
