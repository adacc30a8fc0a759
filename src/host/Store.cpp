#include "host/Store.h"

#include <atomic>
#include <chrono>
#include <filesystem>
#include <mutex>
#include <thread>
#include <utility>

#include "core/Guard.h"
#include "core/JobThread.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "host/Database.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"
#include "host/Unwritten.h"

namespace vestarn::host::store {

namespace {

using namespace std::chrono;

// While another client writes: before there is a game, and later.
constexpr milliseconds longestStart = 2s, longestPause = 30ms;
constexpr milliseconds untilNextTry = 1s, longestEnd = 2s;

// Of all records together: what is no picture is small.
constexpr std::int64_t mostBytes = 256 << 20;

constexpr const char* isPicture = "rtrim(key, '0123456789') IN ('', 'ImgEffect ', 'effauto ')";

struct Records {
	Records(const std::string& file, milliseconds patience) : database(file, patience) {}

	Database database;
	Statement get{database, "SELECT text FROM records WHERE key = ?"};
	Statement getNoPicture{database, text("SELECT text FROM records WHERE key = ? AND NOT ", isPicture)};
	Statement put{database,
				  "INSERT INTO records VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET text = excluded.text"};
	Statement putIfMissing{database, "INSERT INTO records VALUES (?, ?) ON CONFLICT (key) DO UPDATE "
									 "SET text = excluded.text WHERE text = ''"};
	Statement remove{database, "DELETE FROM records WHERE key = ?"};
	Statement removePictures{database, text("DELETE FROM records WHERE ", isPicture)};
	Statement removeOldPictures{database,
								text("DELETE FROM records WHERE rowid IN (SELECT rowid FROM records WHERE ",
									 isPicture, " ORDER BY rowid LIMIT 20)")};
	Statement size{database, "SELECT (page_count - freelist_count) * page_size "
							 "FROM pragma_page_count(), pragma_freelist_count(), pragma_page_size()"};
};

std::mutex lock;

// Never closed: threads may still save while the program ends, and what is saved needs no closing.
Records* records = nullptr;

auto& unwritten = *new Unwritten; // the thread below outlives static objects

/** While the file refuses something, all that comes later waits too, and nobody waits for the file. */
enum class File { takesAll, isLocked, refuses };
std::atomic<File> state = File::takesAll;
std::atomic<bool> isDamageSeen = false;

std::string storeFile() { return dataFolder() + "/records.db"; }

/** The log takes after its file, unless an earlier version has made it. */
void keepFromOthers(const std::string& file)
{
	writeOwnFile(file, "", Writing::appends);
	std::error_code missing;
	for (const char* const part : {"-wal", "-shm"})
		std::filesystem::permissions(file + part, std::filesystem::perms(0600), missing);
}

/** The log belongs to its file: left behind, it would be played into the new one. False when both stay. */
bool putAside(const std::string& file)
{
	std::error_code refused, missing;
	std::filesystem::rename(file, file + ".damaged", refused);
	if (refused)
		return false;
	std::filesystem::rename(file + "-wal", file + ".damaged-wal", missing);
	std::filesystem::remove(file + "-shm", missing);
	Log::error("the records were damaged and are now in ", file, ".damaged");
	return isDamageSeen = true;
}

/** One by one: a damaged page takes only its own records with it. */
void takeOver(const std::string& damaged, Records& fresh)
{
	constexpr int mostRecords = 100'000;
	const Database old(damaged, 0ms);
	Statement last(old, "SELECT max(rowid) FROM records"),
		key(old, text("SELECT key FROM records WHERE rowid = ? AND NOT ", isPicture)), // they come again
		value(old, "SELECT text FROM records WHERE rowid = ?");
	int end = mostRecords;
	guard("last record", [&] { end = std::min(end, parseNumber<int>(last.run())); });
	int saved = 0;
	fresh.database.run("BEGIN IMMEDIATE");
	for (int row = 1; row <= end; row++)
		try {
			const std::string place = text(row), name = key.run(place);
			if (name.empty() || !fresh.get.run(name).empty()) // another client may have written there already
				continue;
			fresh.put.run(name, value.run(place));
			saved++;
		} catch (const StoreFailure&) {
		}
	fresh.database.run("COMMIT");
	Log::message(saved, " of them could still be read");
}

/** Two clients that make the file at the same moment turn each other away without waiting: then again. */
Records* openFile(const std::string& file, milliseconds patience)
{
	const auto end = steady_clock::now() + patience;
	keepFromOthers(file);
	for (;;)
		try {
			return new Records(file, patience);
		} catch (const StoreFailure& failure) {
			if (!failure.isBusy || steady_clock::now() > end)
				throw;
			std::this_thread::sleep_for(5ms);
		}
}

bool isToTakeOver = false;

bool putAsideRecords()
{
	delete std::exchange(records, nullptr);
	return isToTakeOver = putAside(storeFile());
}

JobThread& thread()
{
	static JobThread& made = *new JobThread("records");
	return made;
}

void openRecords()
{
	records = openFile(storeFile(), isKept() ? longestStart : 0ms);
	if (std::exchange(isToTakeOver, false) &&
		!guard("damaged records", [] { takeOver(storeFile() + ".damaged", *records); }))
		sqlite3_exec(records->database.handle(), "ROLLBACK", nullptr, nullptr, nullptr);
	records->database.waitForOthers(isKept() ? longestPause : 0ms);
}

/** Does it, if need be with a fresh file in place of a damaged one, and tells how the file has taken it. */
template <class Work>
File withFile(Work work)
{
	for (bool isFirstTry = true;; isFirstTry = false)
		try {
			if (!records)
				openRecords();
			work();
			return File::takesAll;
		} catch (const StoreFailure& failure) {
			if (isFirstTry && failure.isDamaged && putAsideRecords())
				continue;
			if (isKept())
				Log::error("the records wait for their file: ", failure.what());
			return failure.isBusy ? File::isLocked : File::refuses;
		}
}

void writePicture(const std::string& key, const std::string& text)
{
	records->put.run(key, text);
	while (parseNumber<std::int64_t>(records->size.run()) > mostBytes) {
		records->removeOldPictures.run();
		if (sqlite3_changes(records->database.handle()) == 0)
			return;
	}
}

File write(const Change& change)
{
	const auto& [kind, key, text] = change;
	return withFile([&] {
		switch (kind) {
		case Change::puts: records->put.run(key, text); return;
		case Change::putsIfMissing: records->putIfMissing.run(key, text); return;
		case Change::removes: records->remove.run(key); return;
		case Change::putsPicture: return writePicture(key, text);
		case Change::removesPictures: records->removePictures.run(); return;
		}
	});
}

/** A file that could only be read may take something by now. */
void openAnewToWrite()
{
	if (records && sqlite3_db_readonly(records->database.handle(), "main") == 1)
		delete std::exchange(records, nullptr);
}

/** False while others read or write. */
bool emptyLog()
{
	bool isEmptied = false;
	withFile(
		[&] { isEmptied = Statement(records->database, "PRAGMA wal_checkpoint(TRUNCATE)").run() != "1"; });
	return isEmptied;
}

/** Gives the file what it has refused, until it has taken all. */
void catchUp()
{
	const std::scoped_lock alone(lock);
	openAnewToWrite();
	if (!isLocked())
		emptyLog(); // it may hold the room that is missing

	File last = withFile([] { records->get.run(""); }); // what can't be read takes nothing either
	if (last == File::takesAll)
		unwritten.giveTo([&](const Change& change) {
			const File answer = write(change);
			if (answer != File::takesAll)
				last = answer;
			return answer == File::takesAll;
		});
	if (last != File::takesAll) {
		state = last;
		return thread().post(catchUp, untilNextTry);
	}
	if (!unwritten.isEmpty())
		return thread().post(catchUp);
	records->database.waitForOthers(longestPause);
	state = File::takesAll;
	Log::message("the records are in their file again");
}

void waitForFile(File answer)
{
	if (state.exchange(answer) != File::takesAll)
		return;
	if (records)
		records->database.waitForOthers(0ms);
	thread().post(catchUp, untilNextTry);
}

void change(const Change& wanted)
{
	const std::scoped_lock alone(lock);
	const File answer = isKept() ? write(wanted) : state.load();
	if (answer == File::takesAll)
		return;
	unwritten.add(wanted);
	waitForFile(answer);
}

/** None where the file can't be read. */
MaybeText read(const std::string& key)
{
	if (!records && !isKept())
		return std::nullopt; // only the thread looks for the file
	std::string result;
	const File answer = withFile(
		[&] { result = (unwritten.removesPictures() ? records->getNoPicture : records->get).run(key); });
	if (answer == File::takesAll)
		return result;
	waitForFile(answer);
	return std::nullopt;
}

} // namespace

std::string get(const std::string& key)
{
	const std::scoped_lock alone(lock);
	const MaybeText waiting = unwritten.find(key);
	return waiting ? *waiting : read(key).value_or("");
}

bool isReadable()
{
	const std::scoped_lock alone(lock);
	return read("").has_value();
}

void put(const std::string& key, const std::string& text) { change({Change::puts, key, text}); }

void putIfMissing(const std::string& key, const std::string& text)
{
	change({Change::putsIfMissing, key, text});
}

void remove(const std::string& key) { change({Change::removes, key, {}}); }
void putPicture(const std::string& key, const std::string& text) { change({Change::putsPicture, key, text}); }
void removePictures() { change({Change::removesPictures, {}, {}}); }

void flush()
{
	const std::scoped_lock alone(lock);
	if (!isKept() || !emptyLog())
		thread().post(flush, untilNextTry);
}

void finish() { thread().finish(longestEnd); }

bool isKept() { return state == File::takesAll; }
bool isLocked() { return state == File::isLocked; }
bool wasDamaged() { return isDamageSeen; }

} // namespace vestarn::host::store
