#include "host/Store.h"

#include <atomic>
#include <chrono>
#include <filesystem>
#include <memory>
#include <mutex>
#include <sqlite3.h>
#include <thread>
#include <utility>

#include "core/Errors.h"
#include "core/Guard.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"

namespace vestarn::host::store {

namespace {

constexpr int waitForOthers = 2000; // milliseconds, while another client writes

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
	explicit Database(const std::string& file)
	{
		const int opened = sqlite3_open(file.c_str(), &handle_);
		try {
			check(opened);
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

	sqlite3* handle() const { return handle_; }

private:
	/**
	 * With a write-ahead log, `normal` hands every record to the system at once, so that a killed process
	 * loses none; only a power cut can take the last few, and never damages the file.
	 */
	void prepareTable()
	{
		sqlite3_busy_timeout(handle_, waitForOthers);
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
	explicit Records(const std::string& file) : database(file) {}

	Database database;
	Statement get{database, "SELECT text FROM records WHERE key = ?"};
	Statement put{database,
				  "INSERT INTO records VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET text = excluded.text"};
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

std::atomic<bool> isOnDisk = true, isDamageSeen = false;

std::string storeFile() { return dataFolder() + "/records.db"; }

/** The log takes after its file, unless an earlier version has made it. */
void keepFromOthers(const std::string& file)
{
	writeOwnFile(file, "", Writing::appends);
	std::error_code missing;
	for (const char* const part : {"-wal", "-shm"})
		std::filesystem::permissions(file + part, std::filesystem::perms(0600), missing);
}

/** The log belongs to its file: left behind, it would be played into the new one. */
void putAside(const std::string& file)
{
	std::error_code missing;
	std::filesystem::rename(file, file + ".damaged", missing);
	std::filesystem::rename(file + "-wal", file + ".damaged-wal", missing);
	std::filesystem::remove(file + "-shm", missing);
	Log::error("the records were damaged and are now in ", file, ".damaged");
	isDamageSeen = true;
}

/** One by one: a damaged page takes only its own records with it. */
void takeOver(const std::string& damaged, Records& fresh)
{
	constexpr int mostRecords = 100'000;
	const Database old(damaged);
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
Records* openFile(const std::string& file)
{
	using namespace std::chrono;
	const auto end = steady_clock::now() + milliseconds(waitForOthers);
	keepFromOthers(file);
	for (;;)
		try {
			return new Records(file);
		} catch (const StoreFailure& failure) {
			if (!failure.isBusy || steady_clock::now() > end)
				throw;
			std::this_thread::sleep_for(5ms);
		}
}

/** With all but the pictures, which would fill it. Nobody waits for the disk again. */
void goOnInMemory()
{
	if (!isOnDisk.exchange(false))
		return;
	auto fresh = std::make_unique<Records>(":memory:");
	if (records)
		guard("records for the memory", [&] {
			sqlite3_busy_timeout(fresh->database.handle(), 0);
			Statement(fresh->database, "ATTACH ? AS disk").run(storeFile());
			fresh->database.run(text("INSERT INTO records SELECT * FROM disk.records WHERE NOT ", isPicture));
			fresh->database.run("DETACH disk");
		});
	delete std::exchange(records, fresh.release());
	Log::error("nothing will be remembered");
}

bool isToTakeOver = false;

void putAsideRecords()
{
	delete std::exchange(records, nullptr);
	putAside(storeFile());
	isToTakeOver = true;
}

/** Does it: if need be with a fresh store in place of a damaged one, and at last in memory. */
template <class Work>
void withRecords(Work work)
{
	const std::scoped_lock hold(lock);
	for (const bool isFirstTry : {true, false, false})
		try {
			if (!records)
				records = openFile(storeFile());
			if (std::exchange(isToTakeOver, false))
				guard("damaged records", [] { takeOver(storeFile() + ".damaged", *records); });
			return work(*records);
		} catch (const StoreFailure& failure) {
			Log::seldom(Log::Level::error, text("records: ", failure.what()));
			if (isFirstTry && failure.isDamaged)
				putAsideRecords();
			else
				goOnInMemory();
		}
}

} // namespace

std::string get(const std::string& key)
{
	std::string result;
	withRecords([&](Records& all) { result = all.get.run(key); });
	return result;
}

void put(const std::string& key, const std::string& text)
{
	withRecords([&](Records& all) { all.put.run(key, text); });
}

void remove(const std::string& key)
{
	withRecords([&](Records& all) { all.remove.run(key); });
}

void putPicture(const std::string& key, const std::string& text)
{
	withRecords([&](Records& all) {
		all.put.run(key, text);
		while (parseNumber<std::int64_t>(all.size.run()) > (isOnDisk ? mostBytes : mostBytesInMemory)) {
			all.removeOldPictures.run();
			if (sqlite3_changes(all.database.handle()) == 0)
				return;
		}
	});
}

void removePictures()
{
	withRecords([](Records& all) { all.removePictures.run(); });
}

/** Empties the log as well, in which texts that were overwritten would stay. */
void flush()
{
	withRecords([](Records& all) { all.database.run("PRAGMA wal_checkpoint(TRUNCATE)"); });
}

bool isKept() { return isOnDisk; }
bool wasDamaged() { return isDamageSeen; }

} // namespace vestarn::host::store
