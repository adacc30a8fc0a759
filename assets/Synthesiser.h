#pragma once

#include <filesystem>
#include <vector>

/** Small instruments, and the clip that their sounds are laid into. */
namespace art {

using Wave = std::vector<float>; // about -1 to 1, `sampleRate` values a second

inline constexpr int sampleRate = 22050;

/**
 * A plucked string; `ringing` is how many seconds it takes to die away, `brightness` 0 (soft) to 1 (wire).
 */
Wave pluck(double pitch, double ringing, double brightness);

Wave flute(double pitch, double seconds);

/** A struck skin whose pitch drops: drums, footsteps, knocks. */
Wave drum(double pitch, double seconds);

/** Struck metal or stone. */
Wave bell(double pitch, double seconds);

/** Air cut by something quick: noise around a pitch that glides. */
Wave swish(double seconds, double fromPitch, double toPitch);

/** A pure tone that glides from one pitch to another: birds, bubbles. */
Wave chirp(double seconds, double fromPitch, double toPitch);

/**
 * Noise around a pitch that wanders up and down. It swells and fades: two, half a length apart, blow
 * steadily.
 */
Wave wind(double seconds, double pitch, double wander);

class Clip {
public:
	/** What rings on after the end of a clip that loops is heard at its start. */
	enum class End { silent, loops };

	Clip(double seconds, End end);

	void add(double atSeconds, const Wave& wave, double volume = 1);

	/** A small hall. */
	void echo(double strength);

	/** Mono, 16 bits; the loudest moment reaches `peak`. */
	void save(const std::filesystem::path& file, double peak = 0.6) const;

private:
	Wave samples_;
	End end_;
};

} // namespace art
