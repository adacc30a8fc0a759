#include "host/Secrets.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <sys/resource.h>

#include "core/JobThread.h"
#include "core/Log.h"
#include "host/OwnFiles.h"
#include "host/SecretsFile.h"
#include "host/SecretsKeyRing.h"
#include "host/Settings.h"

namespace vestarn::host::secrets {

using namespace std::chrono;

namespace {

/** Empty when it is forgotten: so it stays in the file until the key ring has forgotten it too. */
struct Secret {
	std::string text;
	bool isRead = false;
	bool isWritten = false;
	bool isRefused = false;
	std::function<void()> whenKept{};
};

std::mutex lock;
auto& known = *new std::map<std::string, Secret>; // the threads below outlive static objects

JobThread& fileThread()
{
	static JobThread& made = *new JobThread("secrets");
	return made;
}

JobThread& keyRingThread()
{
	static JobThread& made = *new JobThread("key ring");
	return made;
}

bool isKeyRingThere = true; // on its thread only

/**
 * False when no key ring does it; then none is asked again in this run. It keeps texts by the data folder:
 * while that one is refused, the next run would not find them.
 */
bool withKeyRing(const std::function<void()>& work)
{
	if (!isKeyRingThere || dataFolder() == nowhere)
		return false;
	try {
		work();
	} catch (const Failure& failure) {
		isKeyRingThere = false;
		Log::message("no key ring: ", failure.what());
	}
	return isKeyRingThere;
}

void learn(const std::string& name, const std::string& text)
{
	const std::scoped_lock hold(lock);
	if (Secret& secret = known[name]; !secret.isRead) // else the client has kept a newer one meanwhile
		secret = {.text = text, .isRead = true, .isWritten = true};
}

/** The file comes first: what it holds the key ring has not taken yet. */
void ask(const std::string& name)
{
	fileThread().post([name] {
		const secretsFile::Texts texts = secretsFile::read();
		if (const auto kept = texts.find(name); kept != texts.end())
			return learn(name, kept->second);
		keyRingThread().post([name] {
			MaybeText found;
			withKeyRing([&] { found = keyRing::read(name); });
			learn(name, found.value_or(""));
		});
	});
}

std::string latest(const std::string& name)
{
	const std::scoped_lock hold(lock);
	return known[name].text;
}

void noteWritten(const std::string& name, const std::string& text)
{
	std::function<void()> whenKept;
	{
		const std::scoped_lock hold(lock);
		Secret& secret = known[name];
		if (secret.text != text)
			return;
		secret.isWritten = true;
		secret.isRefused = false;
		whenKept.swap(secret.whenKept);
	}
	if (whenKept)
		whenKept();
}

Texts unwritten()
{
	const std::scoped_lock hold(lock);
	Texts texts;
	for (const auto& [name, secret] : known)
		if (secret.isRead && !secret.isWritten)
			texts[name] = secret.text;
	return texts;
}

/** All at once: a client that is killed leaves no password beside the name of another account. */
void writeToFile()
{
	guard("secrets", [] {
		const secretsFile::Turn turn; // also for what is stored with it
		Texts fresh = unwritten();
		const Texts old = secretsFile::read(), written = fresh;
		fresh.insert(old.begin(), old.end());
		if (fresh != old)
			secretsFile::write(fresh);
		for (const auto& [name, text] : written)
			noteWritten(name, text);
	});
}

/** Unless a newer one stands there. */
void takeOutOfFile(const std::string& name, const std::string& text)
{
	const secretsFile::Turn turn;
	secretsFile::Texts texts = secretsFile::read();
	if (const auto entry = texts.find(name); entry != texts.end() && entry->second == text) {
		texts.erase(entry);
		secretsFile::write(texts);
	}
}

void giveToKeyRing(const std::string& name)
{
	const std::string text = latest(name);
	if (!withKeyRing([&] { text.empty() ? keyRing::remove(name) : keyRing::write(name, text); }))
		return;
	noteWritten(name, text);
	fileThread().post([name, text] { takeOutOfFile(name, text); });
}

void noteRefused(const std::string& name)
{
	const std::scoped_lock hold(lock);
	known[name].isRefused = true;
}

/** On the thread of the file. What nobody takes is tried again. */
void write(const std::string& name)
{
	if (!isWritten(name))
		writeToFile();
	if (!isWritten(name))
		noteRefused(name);
	keyRingThread().post([name] {
		giveToKeyRing(name);
		if (!isWritten(name))
			fileThread().post([name] { write(name); }, 1s);
	});
}

Secret secretNamed(const std::string& name)
{
	const std::scoped_lock hold(lock);
	const auto [secret, isNew] = known.try_emplace(name);
	if (isNew)
		ask(name);
	return secret->second;
}

} // namespace

MaybeText get(const std::string& name)
{
	const std::string text = secretNamed(name).text;
	return text.empty() ? MaybeText() : text;
}

bool isRead(const std::string& name) { return secretNamed(name).isRead; }
bool isWritten(const std::string& name) { return secretNamed(name).isWritten; }
bool isRefused(const std::string& name) { return secretNamed(name).isRefused; }

void lookAgain(const std::string& name)
{
	{
		const std::scoped_lock hold(lock);
		Secret& secret = known[name];
		if (!secret.text.empty() || (secret.isRead && !secret.isWritten))
			return;
		secret.isRead = false;
	}
	ask(name);
}

void keep(const std::string& name, const std::string& text, const std::function<void()>& whenKept)
{
	keep({{name, text}}, whenKept);
}

void keep(const Texts& together, const std::function<void()>& whenKept)
{
	{
		const std::scoped_lock hold(lock);
		for (const auto& [name, text] : together)
			known[name] = {.text = text, .isRead = true};
		known[together.rbegin()->first].whenKept = whenKept; // the last to reach the key ring
	}
	for (const auto& [name, _] : together)
		fileThread().post([name] { write(name); });
}

void forget(const std::string& name)
{
	keep({{name, ""}}, [] {});
}

void finish()
{
	const auto end = steady_clock::now() + 2s;
	for (JobThread* const each : {&fileThread(), &keyRingThread(), &fileThread()}) // the way of a text
		each->finish(duration_cast<milliseconds>(end - steady_clock::now()));
}

void leaveNoCoreImage()
{
	rlimit size{};
	getrlimit(RLIMIT_CORE, &size);
	// With 0 the system would still hand the image to a crash reporter.
	size.rlim_cur = std::min<rlim_t>(size.rlim_max, 1);
	setrlimit(RLIMIT_CORE, &size);
}

} // namespace vestarn::host::secrets
