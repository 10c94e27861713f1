/*
 * Plays clips through OpenAL on a fixed pool of channels. Start asks for the clip's buffer, takes
 * a free channel and sets it going; Release puts the channel back. The samples of a clip are made
 * once, on its first Start, and the buffer is shared by all channels that play it and kept until
 * the speaker is destroyed.
 */
#include "engine/audio/Speaker.h"

#include <algorithm>
#include <future>
#include <unordered_map>

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include "engine/audio/SoundClip.h"
#include "engine/audio/Synthesiser.h"

namespace Orvane {
namespace {

constexpr int k_channelCount = 64;
constexpr float k_longestMadeAtOnce = 2.5f;  // seconds; synthesising more would hold up a frame

std::vector<ALshort> MakeSamples(const SoundRecipe& recipe) {
    const std::vector<float> exact = Synthesise(recipe);
    std::vector<ALshort> samples(exact.size());
    std::ranges::transform(exact, samples.begin(), [](float sample) {
        // Voices are added up without a limit, so the sum can leave -1..1; unclamped, it would not
        // fit into 16 bits.
        return static_cast<ALshort>(std::max(-1.f, std::min(1.f, sample)) * 32'767);
    });
    return samples;
}

}  // namespace

struct Speaker::Parts {
    struct Sound {
        std::future<std::vector<ALshort>> Making;
        ALuint Buffer = AL_NONE;
    };

    ALCdevice* Device = nullptr;
    ALCcontext* Context = nullptr;
    std::vector<ALuint> Channels;
    std::vector<ALuint> FreeChannels;
    std::unordered_map<int, Sound> Sounds;  // by the number of their clip

    // The order matters: OpenAL refuses to delete a buffer that a source still holds, its calls
    // need a current context, and a device closes only once its contexts are gone.
    ~Parts() {
        if (Context) {
            alDeleteSources(static_cast<ALsizei>(Channels.size()), Channels.data());
            for (const auto& [clip, sound] : Sounds) alDeleteBuffers(1, &sound.Buffer);
            alcMakeContextCurrent(nullptr);
            alcDestroyContext(Context);
        }
        if (Device) alcCloseDevice(Device);
    }

    ALuint BufferOf(const SoundClip& clip) {
        // The first request adds an empty entry. It then holds a future while the samples are
        // being made, and a buffer once they are uploaded.
        Sound& sound = Sounds[clip.Number()];
        if (sound.Buffer != AL_NONE) return sound.Buffer;

        if (!sound.Making.valid()) {
            const auto when = clip.Length() > k_longestMadeAtOnce ? std::launch::async : std::launch::deferred;
            // std::async copies its argument, here just the recipe part of the clip, so the other
            // thread never reads the clip itself.
            sound.Making = std::async(when, MakeSamples, static_cast<const SoundRecipe&>(clip));
        }
        // A deferred task answers `deferred`, not `timeout`, so a short clip passes on and is
        // synthesised within get(), on this thread. A long one returns AL_NONE until its thread is
        // done.
        if (sound.Making.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return AL_NONE;

        const std::vector<ALshort> samples = sound.Making.get();
        alGenBuffers(1, &sound.Buffer);
        alBufferData(sound.Buffer, AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(ALshort)), SampleRate);
        return sound.Buffer;
    }
};

std::unique_ptr<Speaker> Speaker::Open() {
    auto parts = std::make_unique<Parts>();
    parts->Device = alcOpenDevice(nullptr);
    if (!parts->Device) return nullptr;

    const ALCint wishes[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};  // our sounds have no place in the room
    parts->Context = alcCreateContext(parts->Device, wishes);
    // On each early return the destructor of Parts gives back whatever was opened so far.
    if (!parts->Context || !alcMakeContextCurrent(parts->Context)) return nullptr;

    parts->Channels.resize(k_channelCount);
    alGenSources(k_channelCount, parts->Channels.data());
    if (alGetError() != AL_NO_ERROR) return nullptr;

    parts->FreeChannels = parts->Channels;
    return std::unique_ptr<Speaker>(new Speaker(std::move(parts)));
}

Speaker::Speaker(std::unique_ptr<Parts> parts) : _parts(std::move(parts)) {}

// Defined here because unique_ptr needs the complete Parts to destroy it.
Speaker::~Speaker() = default;

void Speaker::SetVolume(float volume) {
    alListenerf(AL_GAIN, volume);
}

void Speaker::SetPaused(bool paused) {
    paused ? alcDevicePauseSOFT(_parts->Device) : alcDeviceResumeSOFT(_parts->Device);
}

std::optional<Speaker::Channel> Speaker::Start(const SoundClip& clip, float fromSeconds, const Playback& playback) {
    const ALuint buffer = _parts->BufferOf(clip);
    // The buffer is asked for first, so a clip begins to be made even while no channel is free.
    // Nothing has been taken yet when this gives up.
    if (buffer == AL_NONE || _parts->FreeChannels.empty()) return std::nullopt;

    const Channel channel = _parts->FreeChannels.back();
    _parts->FreeChannels.pop_back();
    alSourcei(channel, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcef(channel, AL_SEC_OFFSET, fromSeconds);
    Adjust(channel, playback);
    alSourcePlay(channel);
    return channel;
}

void Speaker::Adjust(Channel channel, const Playback& playback) {
    alSourcef(channel, AL_GAIN, playback.Volume);
    alSourcef(channel, AL_PITCH, playback.Pitch);
    alSourcei(channel, AL_LOOPING, playback.Loop);
}

void Speaker::Release(Channel channel) {
    alSourceStop(channel);
    // OpenAL lets go of a buffer only when the source is not playing, so the stop comes first.
    alSourcei(channel, AL_BUFFER, AL_NONE);
    _parts->FreeChannels.push_back(channel);
}

}  // namespace Orvane
