#include "host/SecretsFile.h"

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <iomanip>
#include <sodium.h>
#include <sstream>
#include <sys/file.h>
#include <unistd.h>

#include "core/Guard.h"
#include "core/Log.h"
#include "core/Text.h"
#include "host/Settings.h"

namespace vestarn::host::secretsFile {

namespace {

constexpr std::string_view encryptedStart = "vestarn secrets 1\n";
constexpr std::size_t overhead = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;

std::string secretFile() { return dataFolder() + "/secrets"; }

std::string contentOf(const std::string& file)
{
	std::ifstream in(file, std::ios::binary);
	return {std::istreambuf_iterator<char>(in), {}};
}

unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

/**
 * Nobody else can read the file at any moment, and a killed client leaves the old one or the new one. `place`
 * is `rename`, or `link` to leave one that exists. Gives the system's error, or 0.
 */
int writeOwnFile(const std::string& file, const std::string& bytes, int (*place)(const char*, const char*))
{
	std::string fresh = file + ".XXXXXX";
	const int out = mkstemp(fresh.data());
	if (out < 0)
		return errno;
	errno = ENOSPC; // a write that ends early says nothing
	const bool isPlaced = ::write(out, bytes.data(), bytes.size()) == std::ssize(bytes) && fsync(out) == 0 &&
						  place(fresh.c_str(), file.c_str()) == 0;
	const int error = isPlaced ? 0 : errno;
	close(out);
	unlink(fresh.c_str());
	return error;
}

/** Made at its first use. Two clients that do so at the same moment end up with the same one. */
std::string key()
{
	if (sodium_init() < 0)
		throw Failure("no encryption");
	const std::string file = keyFolder() + "/secrets.key";
	std::string kept = contentOf(file);
	if (kept.size() == crypto_secretbox_KEYBYTES)
		return kept;
	if (!kept.empty())
		unlink(file.c_str()); // damaged: it opens nothing any more
	std::string fresh(crypto_secretbox_KEYBYTES, '\0');
	randombytes_buf(fresh.data(), fresh.size());
	const int error = writeOwnFile(file, fresh, link);
	kept = contentOf(file);
	if (kept.size() != crypto_secretbox_KEYBYTES)
		throw Failure(text("no key for the secrets: ", std::strerror(error)));
	return kept;
}

std::string encrypted(const std::string& plain)
{
	std::string result(encryptedStart);
	result.resize(encryptedStart.size() + overhead + plain.size());
	unsigned char* const nonce = bytesOf(result) + encryptedStart.size();
	randombytes_buf(nonce, crypto_secretbox_NONCEBYTES);
	std::string secret = key(), source = plain;
	crypto_secretbox_easy(nonce + crypto_secretbox_NONCEBYTES, bytesOf(source), source.size(), nonce,
						  bytesOf(secret));
	sodium_memzero(source.data(), source.size());
	return result;
}

std::string decrypted(std::string content)
{
	if (content.size() < encryptedStart.size() + overhead)
		throw Failure("the secrets are cut off");
	std::string plain(content.size() - encryptedStart.size() - overhead, '\0'), secret = key();
	const unsigned char* const nonce = bytesOf(content) + encryptedStart.size();
	if (crypto_secretbox_open_easy(bytesOf(plain), nonce + crypto_secretbox_NONCEBYTES,
								   plain.size() + crypto_secretbox_MACBYTES, nonce, bytesOf(secret)) != 0)
		throw Failure("the secrets are damaged or belong to another computer");
	return plain;
}

/** Perhaps only its key is out of reach today: what it holds may still be good. */
void keepUnread(const std::string& file)
{
	const std::string content = contentOf(file);
	if (content.starts_with(encryptedStart) && !guard("secrets", [&] { decrypted(content); }))
		std::rename(file.c_str(), (file + ".unread").c_str());
}

Texts textsIn(const std::string& plain)
{
	Texts texts;
	std::istringstream in(plain);
	for (std::string name, text; in >> std::quoted(name) >> std::quoted(text);)
		texts[name] = text;
	return texts;
}

} // namespace

Turn::Turn() : folder_(open(dataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC))
{
	flock(folder_, LOCK_EX);
}

Turn::~Turn() { close(folder_); }

Texts read()
{
	Texts texts;
	const std::string content = contentOf(secretFile());
	if (content.starts_with(encryptedStart)) {
		guard("secrets", [&] { texts = textsIn(decrypted(content)); });
	} else if (!content.empty()) { // an earlier client wrote them readable
		texts = textsIn(content);
		guard("secrets", [&] { write(texts); });
	}
	return texts;
}

void write(const Texts& texts)
{
	const std::string file = secretFile();
	if (texts.empty()) { // works on a full disk too
		unlink(file.c_str());
		return;
	}
	std::ostringstream plain;
	for (const auto& [name, text] : texts)
		plain << std::quoted(name) << ' ' << std::quoted(text) << '\n';
	const std::string content = encrypted(std::move(plain).str());
	keepUnread(file); // there is a key by now
	if (const int error = writeOwnFile(file, content, std::rename))
		throw Failure(text("the secrets are not saved: ", std::strerror(error)));
}

} // namespace vestarn::host::secretsFile
