#pragma once
#include <span>

#include "platform/assets/assets.h"
#include "platform/objects/component.h"

// An Ogg Vorbis file of 44,100 Hz, kept as it is: whoever plays it decodes along, so that music costs no memory.
class SoundClip : public Asset {
public:
    SoundClip(std::string bytes_, float length_) : bytes(std::move(bytes_)), length(length_) {}
    const std::string bytes;
    const float length;  // seconds
};

// The place from which all is heard; the newest one counts.
class SoundListener : public Component {
public:
    void Enabled() override;
};

// Plays one clip. Without a sound device it is silent, but takes as long.
class SoundSource : public Component {
public:
    std::shared_ptr<SoundClip> clip;
    float volume = 1;  // 0 to 1
    bool loop = false;
    // Full up to the near distance, then fading evenly, silent from the far one on. 0 = heard alike everywhere.
    float minDistance = 1, maxDistance = 0;

    void Play();  // from the start, or on from where it was paused
    void Pause();
    bool IsPlaying() const;  // true directly after Play, until the clip is over

    void LateFrame() override;
    void Disabled() override;

private:
    float Loudness() const;
    std::shared_ptr<struct Voice> m_voice;
    double m_end = 0;  // by the clock, for want of a device
    bool m_isPaused = false;
};

namespace Sound {
// False and a log line where there is no device; everything else then goes on in silence.
bool OpenDevice();
// What is heard next: left and right in turn, 44,100 times a second. The device takes it; tests may.
void Mix(std::span<float> samples);
// The names of the clips started since the last call, the latest hundred.
std::vector<std::string> TakeStarted();
}  // namespace Sound
