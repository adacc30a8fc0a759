#include "autoplay/Settings.h"

#include <utility>

#include "autoplay/managers/Managers.h"
#include "core/Time.h"
#include "host/Store.h"

namespace vestarn {

namespace {

/** The standard library's hash may change with the next compiler: this one never does. */
int numberOf(const std::string& name)
{
	std::uint32_t sum = 2166136261u;
	for (const char letter : name)
		sum = (sum ^ static_cast<std::uint8_t>(letter)) * 16777619u;
	return std::max(1, static_cast<int>(sum & INT32_MAX));
}

/** Of all managers, in the order in which they were made. */
std::vector<Settings*>& allSettings()
{
	static auto& all = *new std::vector<Settings*>;
	return all;
}

} // namespace

bool Settings::EnsureLoaded()
{
	if (!hasPlace() || loaded())
		return false;
	loadedAccount_ = account;
	isChanged_ = false;
	if (std::ranges::find(allSettings(), this) == allSettings().end())
		allSettings().push_back(this);
	for (Any* setting : all_)
		setting->read(host::store::get(keyOf(*setting, account)));
	return true;
}

void Settings::ResetForAccount()
{
	write();
	loadedAccount_ = nobody;
}

void Settings::accountIs(const std::string& server, const std::string& user)
{
	const int known = numberOf(server + "\n" + lowerCase(user));
	if (known == account)
		return;
	writeChanged(); // what the last one has chosen
	account = known;
	thisCharacter.end();
	thisAccount.end();
	Managers::resetForAccount();
}

void Settings::writeChanged()
{
	for (Settings* settings : allSettings())
		settings->write();
}

std::string Settings::keyOf(const Any& setting, int ofAccount) const
{
	return text(prefix_, ofAccount, "_", setting.name_);
}

void Settings::write()
{
	if (!std::exchange(isChanged_, false) || loadedAccount_ == nobody)
		return;
	for (const Any* setting : all_)
		host::store::put(keyOf(*setting, loadedAccount_), setting->written());
}

} // namespace vestarn
