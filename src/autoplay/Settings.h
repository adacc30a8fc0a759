#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "core/Numbers.h"
#include "core/Text.h"

namespace vestarn {

/**
 * What the player wishes of one manager of the auto-play, kept for each account. The manager says once where
 * they are stored, and then each setting with its stored name, what holds otherwise, and its limits:
 *
 *     inline Settings kept{"VESTARN_AUTO_"};
 *     inline Setting<int> hpStopPercent{kept, "hp_percent", 20, 1, 99};
 *
 * A setting reads as its value; a change is stored by itself.
 */
class Settings {
public:
	class Any {
	public:
		virtual ~Any() = default;
		virtual void read(const std::string& stored) = 0;
		virtual std::string written() const = 0;

	protected:
		Any(Settings& owner, const char* name) : owner_(owner), name_(name) { owner.all_.push_back(this); }
		Settings& owner_;

	private:
		friend Settings;
		const char* name_;
		std::string known_; // as it was read or written last
	};

	/** Those of nobody are kept only where the player may choose before the first login. */
	enum Nobody { forgets, keepsForNobody };

	explicit Settings(const char* prefix, Nobody nobody = forgets);
	~Settings();
	Settings(const Settings&) = delete;
	Settings& operator=(const Settings&) = delete;

	/** Written within a second, and when the game ends. */
	void save() { isChanged_ = true; }

	/** Whoever logs in, by the server and the name; the same number in every run. */
	static void accountIs(const std::string& server, const std::string& user);

	/** The same player goes on with them under another name. */
	static void accountIsRenamed(const std::string& server, const std::string& user);
	static inline int account = -1; // none so far

	/** Of all managers, for the account that plays: at the start, and when another one logs in. */
	static void readAll();

	/** Those that have changed, of all managers. */
	static void writeChanged();

private:
	bool hasPlace() const { return account > 0 || nobody_ == keepsForNobody; }
	std::string keyOf(const Any& setting) const;
	void read();
	void write();

	const char* prefix_;
	const Nobody nobody_;
	bool isChanged_ = false;
	std::vector<Any*> all_;
};

/** How each kind of value is stored, and kept within its limits. */
template <class T>
struct StoredValue;

template <>
struct StoredValue<bool> {
	static std::string written(bool value) { return value ? "1" : "0"; }
	static bool read(const std::string& stored, bool) { return stored == "1"; }
	static bool limited(bool value, int, int) { return value; }
};

template <>
struct StoredValue<int> {
	static std::string written(int value) { return text(value); }
	static int read(const std::string& stored, int usual) { return numberIn(stored).value_or(usual); }
	static int limited(int value, int least, int most) { return std::clamp(value, least, most); }
};

template <>
struct StoredValue<std::string> {
	static std::string written(const std::string& value) { return value; }
	static std::string read(const std::string& stored, const std::string&) { return stored; }
	static std::string limited(const std::string& value, int, int) { return value; }
};

template <class T>
class Setting : public Settings::Any {
public:
	Setting(Settings& owner, const char* name, T usual = {}, int least = INT32_MIN, int most = INT32_MAX)
		: Any(owner, name), usual_(usual), least_(least), most_(most), value_(usual)
	{}

	operator const T&() const { return value_; }
	const T& get() const { return value_; }
	const T& usual() const { return usual_; }

	Setting& operator=(const T& value)
	{
		value_ = StoredValue<T>::limited(value, least_, most_);
		owner_.save();
		return *this;
	}
	Setting& operator=(const Setting& other) { return *this = other.value_; }

	void read(const std::string& stored) override
	{
		value_ = stored.empty()
					 ? usual_
					 : StoredValue<T>::limited(StoredValue<T>::read(stored, usual_), least_, most_);
	}
	std::string written() const override { return StoredValue<T>::written(value_); }

private:
	const T usual_;
	const int least_, most_;
	T value_;
};

/** A field of another room that is kept with them. Whoever changes it calls `save`. */
template <class T>
class StoredField : public Settings::Any {
public:
	StoredField(Settings& owner, const char* name, T& field, T usual = {}, int least = INT32_MIN,
				int most = INT32_MAX)
		: Any(owner, name), field_(field), usual_(usual), least_(least), most_(most)
	{}

	const T& usual() const { return usual_; }

	void read(const std::string& stored) override
	{
		field_ = stored.empty()
					 ? usual_
					 : StoredValue<T>::limited(StoredValue<T>::read(stored, usual_), least_, most_);
	}
	std::string written() const override
	{
		return StoredValue<T>::written(StoredValue<T>::limited(field_, least_, most_));
	}

private:
	T& field_;
	const T usual_;
	const int least_, most_;
};

} // namespace vestarn
