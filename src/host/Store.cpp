#include "host/Store.h"

#include <atomic>
#include <chrono>
#include <deque>
#include <filesystem>
#include <map>
#include <mutex>
#include <sqlite3.h>
#include <thread>
#include <utility>

#include "core/Errors.h"
#include "core/Guard.h"
#include "core/JobThread.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"

namespace vestarn::host::store {

namespace {

using namespace std::chrono;

// While another client writes: before there is a game, and later.
constexpr milliseconds longestStart = 2s, longestPause = 30ms;
constexpr milliseconds untilNextTry = 1s, longestEnd = 2s;

// Of all records together: what is no picture is small.
constexpr std::int64_t mostBytes = 256 << 20, mostBytesInMemory = 16 << 20;

constexpr const char* isPicture = "rtrim(key, '0123456789') IN ('', 'ImgEffect ', 'effauto ')";

struct StoreFailure : Failure {
	StoreFailure(int code, const std::string& what)
		: Failure(what), isDamaged(isDamage(code)), isBusy((code & 0xFF) == SQLITE_BUSY)
	{}

	static bool isDamage(int code)
	{
		return (code & 0xFF) == SQLITE_CORRUPT || (code & 0xFF) == SQLITE_NOTADB;
	}

	const bool isDamaged;
	const bool isBusy;
};

class Database {
public:
	Database(const std::string& file, milliseconds patience)
	{
		const int opened = sqlite3_open(file.c_str(), &handle_);
		try {
			check(opened);
			waitForOthers(patience);
			prepareTable();
		} catch (...) {
			sqlite3_close_v2(handle_);
			throw;
		}
	}
	~Database() { sqlite3_close_v2(handle_); }
	Database(const Database&) = delete;
	Database& operator=(const Database&) = delete;

	void run(const std::string& command)
	{
		check(sqlite3_exec(handle_, command.c_str(), nullptr, nullptr, nullptr));
	}

	void check(int code) const
	{
		if (code != SQLITE_OK && code != SQLITE_ROW && code != SQLITE_DONE)
			throw StoreFailure(code, sqlite3_errmsg(handle_));
	}

	void waitForOthers(milliseconds patience) const
	{
		sqlite3_busy_timeout(handle_, static_cast<int>(patience.count()));
	}

	sqlite3* handle() const { return handle_; }

private:
	/**
	 * With a write-ahead log, `normal` hands every record to the system at once, so that a killed process
	 * loses none; only a power cut can take the last few, and never damages the file.
	 */
	void prepareTable()
	{
		run("PRAGMA journal_mode = WAL");
		run("PRAGMA synchronous = NORMAL");
		run("PRAGMA secure_delete = ON"); // a password that leaves a record leaves the file as well
		run("CREATE TABLE IF NOT EXISTS records (key TEXT PRIMARY KEY, text TEXT NOT NULL)");
	}

	sqlite3* handle_ = nullptr;
};

/** A command kept ready. Texts are handed over beside it and never become part of it. */
class Statement {
public:
	Statement(const Database& database, const std::string& command) : database_(database)
	{
		database.check(sqlite3_prepare_v3(database.handle(), command.c_str(), -1, SQLITE_PREPARE_PERSISTENT,
										  &handle_, nullptr));
	}
	~Statement() { sqlite3_finalize(handle_); }
	Statement(const Statement&) = delete;
	Statement& operator=(const Statement&) = delete;

	/** The first column of the first row, or an empty text. */
	template <class... Texts>
	std::string run(const Texts&... texts)
	{
		int position = 0;
		(bind(++position, texts), ...);
		const int code = sqlite3_step(handle_);
		std::string result;
		if (code == SQLITE_ROW)
			if (const unsigned char* const bytes = sqlite3_column_text(handle_, 0))
				result.assign(reinterpret_cast<const char*>(bytes), sqlite3_column_bytes(handle_, 0));
		sqlite3_reset(handle_);
		database_.check(code);
		return result;
	}

private:
	void bind(int position, const std::string& text)
	{
		database_.check(
			sqlite3_bind_text64(handle_, position, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));
	}

	const Database& database_;
	sqlite3_stmt* handle_ = nullptr;
};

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

struct Change {
	MaybeText text;        // none: the record is removed
	bool givesWay = false; // to what the file holds
};

/** What the file has not taken yet, in this client alone. */
struct Held {
	std::map<std::string, Change> changes;
	std::deque<std::pair<std::string, std::string>> pictures;
	bool arePicturesRemoved = false; // those of the file
};
auto& held = *new Held;

/** While the file refuses something, all that comes later is held too. */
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
		key(old, "SELECT key FROM records WHERE rowid = ?"),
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

void catchUp();

/** From now on nobody waits for the file. */
void holdAll(const StoreFailure& failure)
{
	if (state.exchange(failure.isBusy ? File::isLocked : File::refuses) != File::takesAll)
		return;
	Log::error("the records wait for their file: ", failure.what());
	if (records)
		records->database.waitForOthers(0ms);
	thread().post(catchUp, untilNextTry);
}

void openRecords()
{
	records = openFile(storeFile(), isKept() ? longestStart : 0ms);
	if (std::exchange(isToTakeOver, false) &&
		!guard("damaged records", [] { takeOver(storeFile() + ".damaged", *records); }))
		sqlite3_exec(records->database.handle(), "ROLLBACK", nullptr, nullptr, nullptr);
	records->database.waitForOthers(isKept() ? longestPause : 0ms);
}

/** Does it: if need be with a fresh file in place of a damaged one. False when the file refuses. */
template <class Work>
bool withFile(Work work)
{
	for (bool isFirstTry = true;; isFirstTry = false)
		try {
			if (!records)
				openRecords();
			work();
			return true;
		} catch (const StoreFailure& failure) {
			if (isFirstTry && failure.isDamaged && putAsideRecords())
				continue;
			holdAll(failure);
			return false;
		}
}

void write(const std::string& key, const Change& change)
{
	if (!change.text)
		records->remove.run(key);
	else
		(change.givesWay ? records->putIfMissing : records->put).run(key, *change.text);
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

/** False while others read or write. */
bool emptyLog()
{
	bool isEmptied = false;
	withFile(
		[&] { isEmptied = Statement(records->database, "PRAGMA wal_checkpoint(TRUNCATE)").run() != "1"; });
	return isEmptied;
}

void letGo(const std::string& key)
{
	held.changes.erase(key);
	std::erase_if(held.pictures, [&](const auto& each) { return each.first == key; });
}

void hold(const std::string& key, const Change& change)
{
	letGo(key);
	held.changes[key] = change;
}

/** The oldest make room for it. */
void holdPicture(const std::string& key, const std::string& text)
{
	letGo(key);
	held.pictures.emplace_back(key, text);
	std::size_t size = 0;
	for (const auto& [_, each] : held.pictures)
		size += each.size();
	for (; size > mostBytesInMemory; held.pictures.pop_front())
		size -= held.pictures.front().second.size();
}

/** Does it now, or holds it for later. */
template <class Work, class Hold>
void change(Work work, Hold holdIt)
{
	const std::scoped_lock alone(lock);
	if (!isKept() || !withFile(work))
		holdIt();
}

/** A file that could only be read may take something by now. */
void openAnewToWrite()
{
	if (records && sqlite3_db_readonly(records->database.handle(), "main") == 1)
		delete std::exchange(records, nullptr);
}

/** One that is too large for the disk keeps no other one back. */
bool writeChanges()
{
	std::erase_if(held.changes,
				  [](const auto& each) { return withFile([&] { write(each.first, each.second); }); });
	return held.changes.empty();
}

bool writeOldestPicture()
{
	if (held.pictures.empty())
		return true;
	const auto& [key, text] = held.pictures.front();
	if (!withFile([&] { writePicture(key, text); }))
		return false;
	held.pictures.pop_front();
	return true;
}

/** Whoever reads or stores in the meantime waits for one picture at most. */
void catchUp()
{
	const std::scoped_lock alone(lock);
	openAnewToWrite();
	if (!isLocked())
		emptyLog(); // it may hold the room that is missing
	const auto removePicturesIfDue = [] {
		records->get.run(""); // a file that can't be read takes nothing either
		if (held.arePicturesRemoved)
			records->removePictures.run();
		held.arePicturesRemoved = false;
	};
	if (!withFile(removePicturesIfDue) || !writeChanges() || !writeOldestPicture())
		return thread().post(catchUp, untilNextTry);
	if (!held.pictures.empty())
		return thread().post(catchUp);
	records->database.waitForOthers(longestPause);
	state = File::takesAll;
	Log::message("the records are in their file again");
}

std::string read(const std::string& key)
{
	std::string result;
	if (records || isKept()) // else only the thread looks for the file
		withFile([&] { result = (held.arePicturesRemoved ? records->getNoPicture : records->get).run(key); });
	return result;
}

} // namespace

std::string get(const std::string& key)
{
	const std::scoped_lock alone(lock);
	if (const auto change = held.changes.find(key); change != held.changes.end())
		return change->second.text.value_or("");
	for (const auto& [name, picture] : held.pictures)
		if (name == key)
			return picture;
	return read(key);
}

void put(const std::string& key, const std::string& text)
{
	change([&] { write(key, {text}); }, [&] { hold(key, {text}); });
}

void putIfMissing(const std::string& key, const std::string& text)
{
	const Change wanted{text, true};
	change([&] { write(key, wanted); }, [&] { hold(key, wanted); });
}

void remove(const std::string& key)
{
	change([&] { write(key, {}); }, [&] { hold(key, {}); });
}

void putPicture(const std::string& key, const std::string& text)
{
	change([&] { writePicture(key, text); }, [&] { holdPicture(key, text); });
}

void removePictures()
{
	change([] { records->removePictures.run(); },
		   [] {
			   held.pictures.clear();
			   held.arePicturesRemoved = true;
		   });
}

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
