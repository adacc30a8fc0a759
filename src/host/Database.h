#pragma once

#include <chrono>
#include <sqlite3.h>
#include <string>

#include "core/Errors.h"

/** SQLite as the records use it. */
namespace vestarn::host::store {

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
	Database(const std::string& file, std::chrono::milliseconds patience)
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

	void waitForOthers(std::chrono::milliseconds patience) const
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

} // namespace vestarn::host::store
