#pragma once

// Has the sound device follow the sources. The device is opened for the first sound, and never in a headless run.

#include <memory>
#include <optional>
#include <vector>

#include "engine/audio/Speaker.h"
#include "engine/base/Ref.h"

namespace Orvane {

class AudioSource;

/// It is `Global<AudioSystem>()`.
class AudioSystem {
public:
    /// One volume for all, 0..1. A change is heard at once, also when no frame follows.
    float Volume() const { return _volume; }
    void SetVolume(float volume);

    /// The world says so when the application is paused: no frame follows then.
    void SetPaused(bool paused);

    bool HasDevice() const { return _speaker != nullptr; }

    /// Once a frame, when the game has had its say: what was started begins to sound, and changes are heard.
    void Update();

private:
    friend class AudioSource;

    struct Heard {
        Ref<AudioSource> Source;
        std::optional<Speaker::Channel> Channel;  // none until the speaker can take it
    };

    void MakeHeard(AudioSource& source);
    void Silence(AudioSource& source);
    /// False when there is nothing more to hear of it.
    bool Follow(Heard& heard);

    float _volume = 1;
    bool _hasLookedForDevice = false;
    std::unique_ptr<Speaker> _speaker;
    std::vector<Heard> _heard;
};

}  // namespace Orvane
