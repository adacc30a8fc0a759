/*
 * Keeps the settings of all managers in the host's store, under keys made of a prefix, the
 * account's number and the setting's name. Each `Settings` enters itself in one common list,
 * through which a change of account writes the old values and reads the new ones. `save` only
 * marks a manager as changed; `write` then stores the values that differ from those last read or
 * written.
 */
#include "autoplay/Settings.h"

#include <utility>

#include "core/Time.h"
#include "host/Store.h"

namespace vestarn {

namespace {

/** The standard library's hash may change with the next compiler: this one never does. */
int numberOf(const std::string& server, const std::string& user)
{
	std::uint32_t sum = 2166136261u;
	// Any change to this sum gives the accounts other numbers, and their stored settings would no
	// longer be found. The cast keeps letters beyond ASCII the same whether `char` is signed or
	// not.
	for (const char letter : server + "\n" + lowerCase(user))
		sum = (sum ^ static_cast<std::uint8_t>(letter)) * 16777619u;
	// The mask keeps the number from being negative, and 0 becomes 1, because `hasPlace` takes
	// only numbers above 0 for an account.
	return std::max(1, static_cast<int>(sum & INT32_MAX));
}

/** Of all managers, in the order in which they were made. */
std::vector<Settings*>& allSettings()
{
	// Made at first use, so managers in other files can register during static initialisation, and
	// not deleted, so their destructors still find it at exit.
	static auto& all = *new std::vector<Settings*>;
	return all;
}

} // namespace

Settings::Settings(const char* prefix, Nobody nobody) : prefix_(prefix), nobody_(nobody)
{
	allSettings().push_back(this);
}

Settings::~Settings() { std::erase(allSettings(), this); }

void Settings::accountIs(const std::string& server, const std::string& user)
{
	const int known = numberOf(server, user);
	if (known == account)
		return;
	// Must come before the number changes, since `keyOf` would put the old player's values under
	// the new account.
	writeChanged(); // what the last one has chosen
	account = known;
	thisCharacter.end();
	thisAccount.end();
	readAll();
}

void Settings::accountIsRenamed(const std::string& server, const std::string& user)
{
	account = numberOf(server, user);
	for (Settings* settings : allSettings()) {
		for (Any* setting : settings->all_) {
			// The current value is set aside while the one under the new key is read into
			// `known_`. With 20 stored there and 35 chosen, the next `write` sees the difference
			// and stores 35.
			const std::string chosen = setting->written();
			setting->read(host::store::get(settings->keyOf(*setting)));
			setting->known_ = setting->written();
			setting->read(chosen);
		}
		settings->save();
	}
}

void Settings::readAll()
{
	for (Settings* settings : allSettings())
		settings->read();
}

void Settings::writeChanged()
{
	for (Settings* settings : allSettings())
		settings->write();
}

std::string Settings::keyOf(const Any& setting) const { return text(prefix_, account, "_", setting.name_); }

void Settings::read()
{
	if (!hasPlace())
		return;
	for (Any* setting : all_) {
		setting->read(host::store::get(keyOf(*setting)));
		setting->known_ = setting->written();
	}
	isChanged_ = false;
}

void Settings::write()
{
	if (!std::exchange(isChanged_, false) || !hasPlace())
		return;
	for (Any* setting : all_) // another client may have changed the others meanwhile
		if (std::string value = setting->written(); value != setting->known_) {
			host::store::put(keyOf(*setting), value);
			setting->known_ = std::move(value);
		}
}

} // namespace vestarn
