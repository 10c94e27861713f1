#pragma once

#include <memory>
#include <optional>

namespace Orvane {

class SoundClip;

/// The sound device. It makes heard what it is told to, and has no say in whether or how far a source plays.
class Speaker {
public:
    using Channel = unsigned;

    struct Playback {
        float Volume = 1;
        float Pitch = 1;
        bool Loop = false;
    };

    /// Null when there is no device.
    static std::unique_ptr<Speaker> Open();
    ~Speaker();

    void SetVolume(float volume);
    /// What was sounding goes on from there.
    void SetPaused(bool paused);

    /// None while all channels are taken or the clip is still being synthesised: ask again in the next frame.
    std::optional<Channel> Start(const SoundClip& clip, float fromSeconds, const Playback& playback);
    void Adjust(Channel channel, const Playback& playback);
    void Release(Channel channel);

private:
    struct Parts;
    explicit Speaker(std::unique_ptr<Parts> parts);

    std::unique_ptr<Parts> _parts;
};

}  // namespace Orvane
