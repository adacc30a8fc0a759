/*
 * Keeps records in the host's store, written as hexadecimal text, and reads them back. The typed
 * functions turn a number, a flag or a text into bytes and pass them to `saveRMS`; the loading
 * ones go the other way through `loadRMS`. Calls to the store run inside `guard`, so a failure
 * ends there, and the reader gets an empty value, as for a missing record.
 */
#include "data/RMS.h"

#include "core/Guard.h"
#include "host/Store.h"
#include "net/DataStream.h"

namespace vestarn::RMS {

namespace {

/** What the server sends again when it is missing. */
constexpr const char* gameData[] = {
	"kx_arrow", "kx_effect",  "kx_image", "kx_part",      "kx_skill", "data",        "dataVersion",
	"map",      "mapVersion", "skill",    "skillVersion", "item",     "itemVersion",
};

std::string hexadecimal(const Bytes& data)
{
	constexpr char digits[] = "0123456789ABCDEF";
	std::string written;
	written.reserve(data.length() * std::size_t{2});
	for (const int byte : data) {
		written += digits[byte >> 4];
		written += digits[byte & 15];
	}
	return written;
}

int digitValue(char digit)
{
	// Digits go first: clearing the bit below, which makes small letters capital, would spoil
	// them.
	if (digit >= '0' && digit <= '9')
		return digit - '0';
	const char capital = digit & ~0x20;
	if (capital < 'A' || capital > 'F')
		throw BadNumber("no hexadecimal digit");
	return capital - 'A' + 10;
}

Bytes bytesOf(const std::string& written)
{
	if (written.size() % 2 != 0)
		throw BadNumber("half a byte");
	Bytes data(written.size() / 2);
	for (int i = 0; i < data.length(); i++)
		data[i] = digitValue(written[2 * i]) << 4 | digitValue(written[2 * i + 1]);
	return data;
}

Bytes bytesOfText(const std::string& value)
{
	DataOutputStream out;
	out.writeUTF(value);
	return out.toByteArray();
}

} // namespace

void saveRMS(const std::string& name, const Bytes& data)
{
	guard("save record", [&] { host::store::put(name, hexadecimal(data)); });
}

Bytes loadRMS(const std::string& name)
{
	Bytes data;
	guard("PARSE RMS STRING FAIL", [&] {
		const std::string written = host::store::get(name);
		// Assigned only once the whole text is decoded: one bad digit leaves `data` empty, never
		// half filled.
		if (!written.empty())
			data = bytesOf(written);
	});
	return data;
}

void saveRMSInt(const std::string& name, int value)
{
	// Only the lowest byte is kept, and it is read back signed: -128 to 127 survive, 300 returns
	// as 44. A stored -1 looks like a missing record.
	saveRMS(name, Bytes{static_cast<std::uint8_t>(value)});
}

int loadRMSInt(const std::string& name)
{
	const Bytes data = loadRMS(name);
	return data ? static_cast<std::int8_t>(data[0]) : -1;
}

// True is stored as 0, so a missing record, read as -1, counts as false.
void saveRMSBool(const std::string& name, bool value) { saveRMSInt(name, value ? 0 : 1); }

bool loadRMSBool(const std::string& name) { return loadRMSInt(name) == 0; }

void saveRMSString(const std::string& name, const std::string& value)
{
	guard("save record", [&] { saveRMS(name, bytesOfText(value)); });
}

void saveIfMissing(const std::string& name, const std::string& value)
{
	// One call to the store, not a load and then a save.
	guard("save record", [&] { host::store::putIfMissing(name, hexadecimal(bytesOfText(value))); });
}

MaybeText loadRMSString(const std::string& name)
{
	MaybeText value;
	// Stays without a value both when the record is missing and when its text cannot be read.
	if (const Bytes data = loadRMS(name))
		guard("read record", [&] { value = DataInputStream(data).readUTF(); });
	return value;
}

void saveRMSImage(const std::string& name, const Bytes& data)
{
	guard("save picture", [&] { host::store::putPicture(name, hexadecimal(data)); });
}

void deleteRecord(const std::string& name)
{
	guard("Xoa RMS Error", [&] { host::store::remove(name); });
}

void clearRMS()
{
	// Only what the server sends again goes; other records and the pictures stay. Each removal has
	// its own guard, so one failure does not stop the rest.
	for (const char* const name : gameData)
		deleteRecord(name);
}

void clearPictures()
{
	guard("Xoa RMS Error", [] { host::store::removePictures(); });
}

} // namespace vestarn::RMS
