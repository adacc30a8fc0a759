#pragma once

#include <memory>
#include <string>

/** Sound from any thread. Without a sound device everything is silent and works. */
namespace vestarn::host {

class Clip;
using ClipRef = std::shared_ptr<Clip>;

/**
 * None when the resource is missing. It is decoded when it is first played; what is no sound plays as
 * silence.
 */
ClipRef readClip(const std::string& name);

/** Plays once, over whatever else sounds. Volume 0 to 1. */
void playOnce(const ClipRef& clip, float volume);

/** Ends all that `playOnce` started. */
void stopEffects();

/** Plays one clip at a time. */
class Player {
public:
	Player();
	~Player();
	void play(const ClipRef& clip, float volume, bool isLoop);
	void stop();
	bool isPlaying() const;
	float volume() const;
	void setVolume(float volume);

private:
	struct State;
	std::unique_ptr<State> state_;
};

} // namespace vestarn::host
