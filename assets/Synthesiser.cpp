/*
 * Computes sounds sample by sample from sines, filtered noise or a delay line, mixes them into a
 * clip and writes that as a WAV file. The voices share no state: those with noise start their own
 * generator from the same seed, so equal arguments give equal waves. A clip sums waves as floats
 * without a limit, and only saving brings the sum into the 16 bit range. An echo repeats just what
 * was added before it, so it belongs after the last sound and before saving.
 */
#include "Synthesiser.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <numeric>
#include <stdexcept>

namespace art {

namespace {

constexpr double fullTurn = 2 * std::numbers::pi;

int samplesIn(double seconds) { return static_cast<int>(seconds * sampleRate); }

/** The same noise in every build. */
class Noise {
public:
	float operator()()
	{
		// Unsigned arithmetic wraps at 32 bits, which the generator relies on; read as signed and
		// divided by 2^31, the state gives values from -1 to 1.
		state_ = state_ * 1664525u + 1013904223u;
		return static_cast<float>(static_cast<std::int32_t>(state_)) / 2147483648.f;
	}

private:
	std::uint32_t state_ = 12345;
};

/** Lets through what lies around a pitch. */
class Band {
public:
	float operator()(float in, double pitch, double width)
	{
		// The cap at 5000 holds the step near 1.31; with too large a step this filter grows
		// without bound.
		const auto step =
			static_cast<float>(2 * std::sin(std::numbers::pi * std::min(pitch, 5000.0) / sampleRate));
		low_ += step * band_;
		// Uses the low_ just updated. With the old one the filter would blow up as soon as step
		// exceeds width. A smaller width rings longer.
		band_ += step * (in - low_ - static_cast<float>(width) * band_);
		return band_;
	}

private:
	float low_ = 0, band_ = 0;
};

template <class T>
void put(std::ofstream& out, T value)
{
	// Bytes go out in the machine's own order, which has to be little-endian for a WAV file.
	out.write(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

Wave pluck(double pitch, double ringing, double brightness)
{
	// Averaging two neighbours below delays by half a sample, taken off here. Pitch 147 gives 150
	// - 0.5 = 149.5: whole is 149, rest 0.5.
	const double period = sampleRate / pitch - 0.5;
	// The loop looks back whole + 2 samples, so the drawn part must be longer than that, and the
	// ringing at least as long as the drawn part.
	const int whole = static_cast<int>(period), drawn = whole + 3;
	const auto rest = static_cast<float>(period - whole);
	// Applied once per period, this leaves a thousandth after pitch * ringing periods.
	const auto loss = static_cast<float>(std::pow(0.001, 1 / (pitch * ringing)));

	// The string is drawn aside near one end and let go; the nail adds a little scratch.
	Wave wave(samplesIn(ringing));
	Noise noise;
	const double nail = 0.35 - 0.25 * brightness;
	for (int i = 0; i < drawn; i++) {
		const double along = std::fmod(static_cast<double>(i) / drawn + nail / 2, 1); // starts from rest
		const double aside = along < nail ? along / nail : (1 - along) / (1 - nail);
		wave[i] = static_cast<float>(aside - 0.5 + 0.3 * brightness * noise());
	}
	// A constant offset would pass the averaging loop almost unweakened and shift the whole note.
	const float mean = std::accumulate(wave.begin(), wave.begin() + drawn, 0.f) / static_cast<float>(drawn);
	std::for_each(wave.begin(), wave.begin() + drawn, [mean](float& sample) { sample -= mean; });

	for (int i = drawn; i < static_cast<int>(wave.size()); i++) {
		// Blends the averages (a + b) / 2 and (b + c) / 2 by rest, which tunes the string between
		// whole samples.
		const float a = wave[i - whole], b = wave[i - whole - 1], c = wave[i - whole - 2];
		wave[i] = loss * 0.5f * (a + b + rest * (c - a));
	}
	return wave;
}

Wave flute(double pitch, double seconds)
{
	Wave wave(samplesIn(seconds + 0.12));
	Noise noise;
	Band breath;
	double phase = 0;
	for (int i = 0; i < static_cast<int>(wave.size()); i++) {
		const double t = static_cast<double>(i) / sampleRate;
		// Full after 0.07 seconds; the fade fills the extra 0.12, so the note holds for all of
		// `seconds`.
		const double swelling = std::min({1.0, t / 0.07, (seconds + 0.12 - t) / 0.12});
		const double vibrato = 0.006 * std::min(1.0, t / 0.4) * std::sin(fullTurn * 5.2 * t);
		phase += fullTurn * pitch * (1 + vibrato) / sampleRate;
		const double tone = std::sin(phase) + 0.28 * std::sin(2 * phase) + 0.1 * std::sin(3 * phase);
		wave[i] = static_cast<float>(swelling * (0.6 * tone + 0.03 * breath(noise(), pitch * 2, 0.3)));
	}
	return wave;
}

Wave drum(double pitch, double seconds)
{
	Wave wave(samplesIn(seconds));
	Noise noise;
	double phase = 0;
	for (int i = 0; i < static_cast<int>(wave.size()); i++) {
		const double age = i / static_cast<double>(wave.size());
		// Starts at twice the pitch and nears it quickly: at a tenth of the length the factor is
		// about 1.17.
		phase += fullTurn * pitch * (1 + std::exp(-age * 18)) / sampleRate;
		wave[i] = static_cast<float>((1 - age) * std::exp(-age * 5) * std::sin(phase) +
									 0.4 * std::exp(-age * 60) * noise());
	}
	return wave;
}

Wave bell(double pitch, double seconds)
{
	constexpr std::pair<double, double> partials[] = {{1, 1}, {2.76, 0.5}, {5.4, 0.3}, {8.9, 0.12}};
	Wave wave(samplesIn(seconds));
	for (const auto& [multiple, loudness] : partials) {
		// Partials near half the sample rate would fold back as false tones. A bell of 1900 keeps
		// 2.76 (5244) but loses 5.4 (10260), as the limit is 9922.5.
		if (pitch * multiple > sampleRate * 0.45)
			continue;
		for (int i = 0; i < static_cast<int>(wave.size()); i++) {
			// Higher partials fade faster, as multiple is part of the decay.
			const double age = i / static_cast<double>(wave.size());
			wave[i] += static_cast<float>(loudness * (1 - age) * std::exp(-age * (3 + multiple)) *
										  std::sin(fullTurn * pitch * multiple * i / sampleRate));
		}
	}
	return wave;
}

Wave swish(double seconds, double fromPitch, double toPitch)
{
	Wave wave(samplesIn(seconds));
	Noise noise;
	Band band;
	for (int i = 0; i < static_cast<int>(wave.size()); i++) {
		const double age = i / static_cast<double>(wave.size());
		// The power 0.6 moves the loudest moment forward to about 0.31 of the length.
		const double swelling = std::pow(std::sin(std::numbers::pi * std::pow(age, 0.6)), 2);
		wave[i] = static_cast<float>(swelling * band(noise(), std::lerp(fromPitch, toPitch, age), 0.35));
	}
	return wave;
}

Wave chirp(double seconds, double fromPitch, double toPitch)
{
	Wave wave(samplesIn(seconds));
	double phase = 0;
	for (int i = 0; i < static_cast<int>(wave.size()); i++) {
		const double age = i / static_cast<double>(wave.size());
		// Summing the phase keeps the glide true; the sine of pitch times time would overshoot,
		// ending a glide from 300 to 620 at 940.
		phase += fullTurn * std::lerp(fromPitch, toPitch, age) / sampleRate;
		wave[i] = static_cast<float>(std::sin(std::numbers::pi * age) * std::sin(phase));
	}
	return wave;
}

Wave wind(double seconds, double pitch, double wander)
{
	Wave wave(samplesIn(seconds));
	Noise noise;
	Band band;
	for (int i = 0; i < static_cast<int>(wave.size()); i++) {
		const double t = static_cast<double>(i) / sampleRate, age = t / seconds;
		// Stays within -1 and 1 and drives loudness and pitch together, so a stronger gust also
		// sounds higher.
		const double gust = 0.7 * std::sin(1.7 * t) + 0.3 * std::sin(4.1 * t + 1);
		wave[i] = static_cast<float>(std::sin(std::numbers::pi * age) * (0.75 + 0.25 * gust) *
									 band(noise(), pitch * (1 + wander * gust), 0.5));
	}
	return wave;
}

Clip::Clip(double seconds, End end) : samples_(samplesIn(seconds)), end_(end) {}

void Clip::add(double atSeconds, const Wave& wave, double volume)
{
	std::size_t at = samplesIn(atSeconds);
	for (const float sample : wave) {
		if (at >= samples_.size()) {
			if (end_ == End::silent)
				return;
			// In a 6 second loop of 132300 samples, a sound at 7 seconds starts at 154350 and
			// lands on 22050, one second in.
			at %= samples_.size();
		}
		samples_[at++] += sample * static_cast<float>(volume);
	}
}

void Clip::echo(double strength)
{
	// A copy, because add writes to samples_ and the echoes would otherwise echo each other.
	const Wave dry = samples_;
	for (const double delay : {0.067, 0.113, 0.181, 0.293, 0.421}) {
		add(delay, dry, strength);
		strength *= 0.72;
	}
}

void Clip::save(const std::filesystem::path& file, double peak) const
{
	// Not zero, so that a silent clip does not divide by zero below.
	float loudest = 1e-6f;
	for (const float sample : samples_)
		loudest = std::max(loudest, std::abs(sample));
	const double scale = 32767 * peak / loudest;
	// A loop gets no fade, which would be heard as a dip at the seam. With 0 the division by fade
	// is not reached.
	const int fade = end_ == End::silent ? samplesIn(0.03) : 0; // no click where it stops

	std::vector<std::int16_t> values(samples_.size());
	for (std::size_t i = 0; i < samples_.size(); i++) {
		const double left = static_cast<double>(samples_.size() - i);
		// The cast does not clamp, so peak must not exceed 1.
		values[i] = static_cast<std::int16_t>(samples_[i] * scale * (left < fade ? left / fade : 1));
	}

	std::ofstream out(file, std::ios::binary);
	const auto bytes = static_cast<std::uint32_t>(values.size() * 2);
	out << "RIFF";
	// Counts what follows this field: 36 bytes of header and the samples.
	put<std::uint32_t>(out, 36 + bytes);
	out << "WAVEfmt ";
	put<std::uint32_t>(out, 16);
	put<std::uint16_t>(out, 1); // plain samples
	put<std::uint16_t>(out, 1); // mono
	put<std::uint32_t>(out, sampleRate);
	put<std::uint32_t>(out, sampleRate * 2);
	put<std::uint16_t>(out, 2);
	put<std::uint16_t>(out, 16);
	out << "data";
	put<std::uint32_t>(out, bytes);
	out.write(reinterpret_cast<const char*>(values.data()), bytes);
	// A failed open leaves the stream failed through the writes, so this also reports a folder
	// that does not exist.
	if (!out)
		throw std::runtime_error("cannot write " + file.string());
}

} // namespace art
