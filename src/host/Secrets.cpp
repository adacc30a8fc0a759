#include "host/Secrets.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <iomanip>
#include <map>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

#include "core/Errors.h"
#include "core/JobThread.h"
#include "core/Log.h"
#include "host/SecretsKeyRing.h"
#include "host/Settings.h"

namespace vestarn::host::secrets {

namespace {

using Texts = std::map<std::string, std::string>;

std::string secretFile() { return dataFolder() + "/secrets"; }

Texts readFile()
{
	Texts texts;
	std::ifstream in(secretFile(), std::ios::binary);
	for (std::string name, text; in >> std::quoted(name) >> std::quoted(text);)
		texts[name] = text;
	return texts;
}

/** Nobody else can read the file at any moment, and a killed client leaves the old one or the new one. */
void writeFile(const Texts& texts)
{
	std::ostringstream content;
	for (const auto& [name, text] : texts)
		content << std::quoted(name) << ' ' << std::quoted(text) << '\n';
	const std::string bytes = std::move(content).str();

	const std::string file = secretFile(), fresh = file + ".new";
	unlink(fresh.c_str());
	const int out = open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
	const bool isWritten =
		out >= 0 && write(out, bytes.data(), bytes.size()) == std::ssize(bytes) && fsync(out) == 0;
	if (out >= 0)
		close(out);
	if (!isWritten || std::rename(fresh.c_str(), file.c_str()) != 0)
		throw Failure(text("the secrets are not saved: ", std::strerror(errno)));
}

void changeFile(const std::string& name, const MaybeText& text)
{
	Texts texts = readFile();
	const Texts before = texts;
	if (text)
		texts[name] = *text;
	else
		texts.erase(name);
	if (texts != before)
		writeFile(texts);
}

/**
 * False when no key ring does it; then none is asked again in this run. On the thread of the secrets only.
 */
template <class Work>
bool withKeyRing(Work work)
{
	static bool isThere = true;
	if (!isThere)
		return false;
	try {
		work();
	} catch (const Failure& failure) {
		isThere = false;
		Log::message("no key ring: ", failure.what());
	}
	return isThere;
}

/** The file comes first: it holds a text only while the key ring has not taken it. */
MaybeText read(const std::string& name)
{
	const Texts texts = readFile();
	if (const auto kept = texts.find(name); kept != texts.end())
		return kept->second;
	MaybeText found;
	withKeyRing([&] { found = keyRing::read(name); });
	return found;
}

/** What the key ring keeps stands in no file. */
void write(const std::string& name, const MaybeText& text)
{
	const bool isInKeyRing = withKeyRing([&] { text ? keyRing::write(name, *text) : keyRing::remove(name); });
	changeFile(name, isInKeyRing ? MaybeText() : text);
}

struct Secret {
	MaybeText text;
	bool isRead = false;
	bool isWritten = false;
};

std::mutex lock;
auto& known = *new std::map<std::string, Secret>; // the thread below outlives static objects

JobThread& thread()
{
	static JobThread& made = *new JobThread("secrets");
	return made;
}

void ask(const std::string& name)
{
	thread().post([name] {
		MaybeText text;
		guard("secrets", [&] { text = read(name); });
		const std::scoped_lock hold(lock);
		if (Secret& secret = known[name]; !secret.isRead) // else the client has kept a newer one meanwhile
			secret = {text, true, true};
	});
}

void set(const std::string& name, const MaybeText& text)
{
	{
		const std::scoped_lock hold(lock);
		known[name] = {text, true};
	}
	thread().post([name, text] {
		write(name, text);
		const std::scoped_lock hold(lock);
		if (Secret& secret = known[name]; secret.text == text)
			secret.isWritten = true;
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

MaybeText get(const std::string& name) { return secretNamed(name).text; }
bool isRead(const std::string& name) { return secretNamed(name).isRead; }
bool isWritten(const std::string& name) { return secretNamed(name).isWritten; }
void keep(const std::string& name, const std::string& text) { set(name, text); }
void forget(const std::string& name) { set(name, std::nullopt); }
void finish() { thread().finish(std::chrono::seconds(2)); }

} // namespace vestarn::host::secrets
