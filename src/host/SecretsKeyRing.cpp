/*
 * Stores, looks up and clears texts in the desktop's key ring through libsecret, keeping the
 * caller waiting meanwhile. `read`, `write` and `remove` hand their library call to `ask`, which
 * first looks for a session bus, then lets a second thread cancel the call when patience runs out,
 * and turns a reported error into a Failure. Entries are matched by name and data folder, so the
 * three must pass the same attributes. Without HAS_KEY_RING they throw at once.
 */
#include "host/SecretsKeyRing.h"

#include "core/Errors.h"

#ifdef HAS_KEY_RING

#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <filesystem>
#include <libsecret/secret.h>
#include <mutex>
#include <thread>

#include "host/Settings.h"

namespace vestarn::host::keyRing {

namespace {

using namespace std::chrono_literals;

/** Long enough to type the password of the key ring. */
constexpr auto patience = 60s;

/** Clients with data folders of their own keep their secrets apart as well. */
const SecretSchema schema = {
	"vestarn",
	SECRET_SCHEMA_NONE,
	{{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"folder", SECRET_SCHEMA_ATTRIBUTE_STRING}, {}},
	{},
	{},
	{},
	{},
	{},
	{},
	{},
	{}};

/** Without this look the library would start a message bus of its own, or wait for one. */
void expectBus()
{
	const char* const choice = std::getenv("VESTARN_KEY_RING");
	if (choice && std::string_view(choice) == "off")
		throw Failure("switched off");
	const char* const running = std::getenv("XDG_RUNTIME_DIR");
	std::error_code missing;
	// Either the address or a socket named `bus` in the runtime folder will do. With the error
	// code, `exists` answers false instead of throwing.
	if (!std::getenv("DBUS_SESSION_BUS_ADDRESS") &&
		!(running && std::filesystem::exists(std::filesystem::path(running) / "bus", missing)))
		throw Failure("no session bus");
}

/** Stops what takes too long. */
class Limit {
public:
	~Limit()
	{
		// The stop wakes the watcher at once, and the join must come before the unref, since the
		// watcher may still be using `cancel`.
		watch_.request_stop();
		watch_.join();
		g_object_unref(cancel);
	}

	// Declared before `watch_`, because members are made in this order and the thread uses it.
	GCancellable* const cancel = g_cancellable_new();

private:
	std::jthread watch_{[this](const std::stop_token& ended) {
		std::mutex lock;
		std::unique_lock hold(lock);
		// The predicate stays false, so a spurious wake-up ends nothing: only the stop or the full
		// patience does.
		std::condition_variable_any().wait_for(hold, ended, patience, [] { return false; });
		if (!ended.stop_requested())
			g_cancellable_cancel(cancel);
	}};
};

template <class Call>
auto ask(Call call)
{
	expectBus();
	const Limit limit;
	GError* error = nullptr;
	const auto answer = call(limit.cancel, &error);
	if (error) {
		const Failure failure(error->message);
		g_error_free(error);
		throw failure;
	}
	return answer;
}

} // namespace

MaybeText read(const std::string& name)
{
	const std::string folder = dataFolder();
	gchar* const found = ask([&](GCancellable* cancel, GError** error) {
		return secret_password_lookup_sync(&schema, cancel, error, "name", name.c_str(), "folder",
										   folder.c_str(), nullptr);
	});
	// Null without an error means that there is no such entry, which is no Failure.
	const MaybeText text = found ? MaybeText(found) : MaybeText();
	secret_password_free(found);
	return text;
}

void write(const std::string& name, const std::string& text)
{
	const std::string folder = dataFolder(), label = "vestarn: " + name;
	ask([&](GCancellable* cancel, GError** error) {
		return secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, label.c_str(), text.c_str(),
										  cancel, error, "name", name.c_str(), "folder", folder.c_str(),
										  nullptr);
	});
}

void remove(const std::string& name)
{
	const std::string folder = dataFolder();
	// The library also answers false when nothing matched. Only `error` counts, so removing a
	// missing entry succeeds.
	ask([&](GCancellable* cancel, GError** error) {
		return secret_password_clear_sync(&schema, cancel, error, "name", name.c_str(), "folder",
										  folder.c_str(), nullptr);
	});
}

} // namespace vestarn::host::keyRing

#else

namespace vestarn::host::keyRing {

MaybeText read(const std::string&) { throw Failure("built without a key ring"); }
void write(const std::string&, const std::string&) { throw Failure("built without a key ring"); }
void remove(const std::string&) { throw Failure("built without a key ring"); }

} // namespace vestarn::host::keyRing

#endif
