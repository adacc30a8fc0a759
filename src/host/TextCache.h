#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <string>
#include <string_view>
#include <unordered_map>

namespace vestarn::host {

struct TextKey {
	const void* font;
	std::uint32_t colour;
	std::string_view letters;
	bool operator==(const TextKey&) const = default;
};

struct TextKeyHash {
	std::size_t operator()(const TextKey& key) const
	{
		const std::size_t font = reinterpret_cast<std::uintptr_t>(key.font) >> 4;
		return std::hash<std::string_view>()(key.letters) ^ (font * 31 + key.colour) * 0x9E3779B97F4A7C15;
	}
};

/**
 * What was made of texts lately. The one that was not used for longest goes when all together weigh too much.
 */
template <class Value>
class TextCache {
public:
	explicit TextCache(std::size_t mostWeight) : mostWeight_(mostWeight) {}

	/** None when it has to be made. Good until the next `add`. */
	Value* find(const TextKey& key)
	{
		const auto found = places_.find(key);
		if (found == places_.end())
			return nullptr;
		entries_.splice(entries_.begin(), entries_, found->second);
		return &found->second->value;
	}

	Value& add(const TextKey& key, Value value, std::size_t weight)
	{
		while (!entries_.empty() && weight_ + weight > mostWeight_)
			removeLast();
		entries_.push_front({std::string(key.letters), {}, std::move(value), weight});
		auto& entry = entries_.front();
		entry.key = {key.font, key.colour, entry.letters};
		places_[entry.key] = entries_.begin();
		weight_ += weight;
		return entry.value;
	}

private:
	struct Entry {
		std::string letters;
		TextKey key; // refers to the letters beside it
		Value value;
		std::size_t weight;
	};

	void removeLast()
	{
		weight_ -= entries_.back().weight;
		places_.erase(entries_.back().key);
		entries_.pop_back();
	}

	const std::size_t mostWeight_;
	std::size_t weight_ = 0;
	std::list<Entry> entries_; // the latest first
	std::unordered_map<TextKey, typename std::list<Entry>::iterator, TextKeyHash> places_;
};

} // namespace vestarn::host
