#pragma once

// Plays one clip at a time. Whether and how far it plays follows the clock's unscaled time, not the sound device: so
// sounds go on while the game is paused, and without a device a source plays silently and ends when its clip would.
// A source that is hidden or disabled stops.

#include <optional>
#include <string>

#include "engine/audio/SoundClip.h"
#include "engine/scene/Component.h"

namespace Orvane {

/// The name under which sources are heard together.
struct MixerGroup {
    std::string Name;

    ORVANE_MEMBERS(MixerGroup, (), Name)
};

class AudioSource : public Component {
public:
    SoundClip* Clip() const { return _clip; }
    /// Stops what is playing.
    void SetClip(SoundClip* clip);

    float Volume() const { return _volume; }
    /// Kept within 0..1.
    void SetVolume(float volume);
    float Pitch() const { return _pitch; }
    /// 2 is an octave up, in half the time. Kept above 0, so that every sound comes to its end.
    void SetPitch(float pitch);
    bool Loops() const { return _loops; }
    void SetLoops(bool loops);

    /// Null for none. It must outlive the source.
    const MixerGroup* Group() const { return _group; }
    void SetGroup(const MixerGroup* group) { _group = group; }

    /// From the start. Does nothing without a clip, or out of play.
    void Play();
    void Stop();
    bool IsPlaying() const;
    /// Seconds into the clip; 0 when it is not playing.
    float Time() const;

private:
    friend class AudioSystem;

    void OnPlayChanged(bool isInPlay) override;

    double Played() const;
    /// Before a change that would have made the time so far count otherwise.
    void Rebase();

    SoundClip* _clip = nullptr;
    float _volume = 1;
    float _pitch = 1;
    bool _loops = false;

    const MixerGroup* _group = nullptr;
    std::optional<double> _since;  // unscaled time; none while stopped
    double _playedBefore = 0;

    ORVANE_MEMBERS(AudioSource, (Component), _clip, _volume, _pitch, _loops)
};

}  // namespace Orvane
