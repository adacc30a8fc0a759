#include "host/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <atomic>
#include <filesystem>
#include <mutex>

#include "core/Clock.h"
#include "core/JobThread.h"
#include "core/Log.h"
#include "host/Resources.h"

namespace vestarn::host {

namespace {

constexpr int frequency = 44'100;
constexpr int speakers = 2;
constexpr int bytesPerSecond = frequency * speakers * 2;
constexpr int samplesAtOnce = 1024; // 23 ms from a click to its sound

constexpr int playerChannels = 3;
constexpr int effectChannels = 32;
constexpr int effects = 1; // the group of the effect channels

constexpr std::int64_t tooLate = 300;        // an effect that waited longer for the device stays away
constexpr std::int64_t assumedLength = 1000; // of a clip that is not decoded yet

bool opensDevice()
{
	return Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, speakers, samplesAtOnce, nullptr, 0) == 0;
}

/** Without a device SDL's silent one takes its place, so that clips have their length and end in time. */
void openDevice()
{
	if (!opensDevice()) {
		Log::warning("no sound: ", SDL_GetError());
		SDL_QuitSubSystem(SDL_INIT_AUDIO); // else it asks the same driver again
		SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
		if (!opensDevice())
			throw Failure(SDL_GetError());
	}
	Mix_AllocateChannels(playerChannels + effectChannels);
	Mix_ReserveChannels(playerChannels);
	Mix_GroupChannels(playerChannels, playerChannels + effectChannels - 1, effects);
}

/** Everything that touches the mixer happens here: a slow device holds up nobody. */
JobThread& soundThread()
{
	static JobThread& thread = *[] {
		auto* const made = new JobThread("sound");
		made->post(openDevice);
		return made;
	}();
	return thread;
}

int mixerVolume(float volume) { return static_cast<int>(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME); }

void start(int channel, Mix_Chunk* sound, float volume, int repeats)
{
	Mix_Volume(channel, mixerVolume(volume));
	Mix_PlayChannel(channel, sound, repeats);
}

/** Music is read while it plays: decoded it would take tens of megabytes. */
bool isLong(const std::string& file)
{
	constexpr std::uintmax_t leastSize = 1'000'000;
	std::error_code none;
	const auto size = std::filesystem::file_size(file, none);
	return !none && size >= leastSize;
}

/** In place of what was played before. */
void playMusic(const std::string& file, float volume)
{
	static Mix_Music* playing = nullptr;
	Mix_FreeMusic(playing);
	playing = Mix_LoadMUS(file.c_str());
	Mix_VolumeMusic(mixerVolume(volume));
	if (!playing || Mix_PlayMusic(playing, 0) != 0)
		Log::warning("damaged music: ", file, ": ", SDL_GetError());
}

/** The mixer would leave a file of no kind that it knows open. */
Mix_Chunk* decode(const std::string& file)
{
	SDL_RWops* const in = SDL_RWFromFile(file.c_str(), "rb");
	if (!in)
		return nullptr;
	Mix_Chunk* const sound = Mix_LoadWAV_RW(in, 0);
	SDL_RWclose(in);
	return sound;
}

} // namespace

/** Decoded on the sound thread only. */
class Clip {
public:
	explicit Clip(std::string file) : isMusic(isLong(file)), file_(std::move(file)) {}
	~Clip() { forget(); }
	Clip(const Clip&) = delete;
	Clip& operator=(const Clip&) = delete;

	const std::string& file() const { return file_; }
	const bool isMusic;

	/** None when it is no sound. */
	Mix_Chunk* sound()
	{
		if (!sound_ && !isDamaged_) {
			sound_ = decode(file_);
			isDamaged_ = !sound_;
			if (isDamaged_)
				Log::warning("damaged sound: ", file_, ": ", SDL_GetError());
		}
		return sound_;
	}

	/** Decoded music takes much memory. */
	void forget()
	{
		Mix_FreeChunk(sound_);
		sound_ = nullptr;
	}

private:
	const std::string file_;
	Mix_Chunk* sound_ = nullptr;
	bool isDamaged_ = false;
};

ClipRef readClip(const std::string& name)
{
	soundThread();
	const std::string file = resourceFile(name, {".ogg", ".wav", ".mp3"});
	if (!file.empty())
		return std::make_shared<Clip>(file);
	Log::once(Log::Level::warning, "missing sound: " + name);
	return {};
}

void playOnce(const ClipRef& clip, float volume)
{
	if (!clip)
		return;
	soundThread().post([clip, volume, asked = Clock::steady()] {
		if (clip->isMusic)
			return playMusic(clip->file(), volume);
		const int channel = Mix_GroupAvailable(effects);
		if (channel >= 0 && Clock::steady() - asked <= tooLate)
			if (Mix_Chunk* const sound = clip->sound())
				start(channel, sound, volume, 0);
	});
}

void stopEffects()
{
	soundThread().post([] {
		Mix_HaltGroup(effects);
		Mix_HaltMusic();
	});
}

struct Player::State {
	/**
	 * One clip from its start to its end. The clock tells whether it still plays, with or without a device.
	 */
	struct Run {
		std::atomic<std::int64_t> end;
	};

	static int nextChannel()
	{
		static std::atomic<int> made{0};
		return made++ % playerChannels;
	}

	const int channel = nextChannel();
	mutable std::mutex lock;
	float volume = 1;
	std::shared_ptr<Run> run;
};

namespace {

/**
 * What each player's channel holds: clips of players are long, so each is forgotten when the next one comes.
 */
void load(int channel, const ClipRef& clip)
{
	static auto& loaded =
		*new std::array<ClipRef, playerChannels>; // the sound thread outlives static objects
	if (loaded[channel] && loaded[channel] != clip)
		loaded[channel]->forget();
	loaded[channel] = clip;
}

} // namespace

Player::Player() : state_(std::make_unique<State>()) {}
Player::~Player() { stop(); }

void Player::play(const ClipRef& clip, float volume, bool isLoop)
{
	stop();
	if (!clip)
		return;
	const std::int64_t started = Clock::steady();
	const auto run = std::make_shared<State::Run>(isLoop ? INT64_MAX : started + assumedLength);
	const std::scoped_lock hold(state_->lock);
	state_->volume = volume;
	state_->run = run;
	soundThread().post([=, channel = state_->channel] {
		load(channel, clip);
		Mix_Chunk* const sound = clip->sound();
		if (!sound) {
			run->end = started;
			return;
		}
		if (!isLoop)
			run->end = started + std::int64_t{sound->alen} * 1000 / bytesPerSecond;
		start(channel, sound, volume, isLoop ? -1 : 0);
	});
}

void Player::stop()
{
	const std::scoped_lock hold(state_->lock);
	if (!state_->run)
		return;
	state_->run = nullptr;
	soundThread().post([channel = state_->channel] { Mix_HaltChannel(channel); });
}

bool Player::isPlaying() const
{
	const std::scoped_lock hold(state_->lock);
	return state_->run && Clock::steady() < state_->run->end;
}

float Player::volume() const
{
	const std::scoped_lock hold(state_->lock);
	return state_->volume;
}

void Player::setVolume(float volume)
{
	const std::scoped_lock hold(state_->lock);
	state_->volume = volume;
	soundThread().post([channel = state_->channel, volume] { Mix_Volume(channel, mixerVolume(volume)); });
}

} // namespace vestarn::host
