#pragma once

#include <string_view>

#include "engine/device/Preferences.h"

namespace Veskar::Framework::Audio {

struct IAudioModel {
    virtual ~IAudioModel() = default;
    virtual bool IsMuted(std::string_view groupId) const = 0;
    virtual void SetMuted(std::string_view groupId, bool muted) = 0;
};

/// Keeps each flag in the preferences, under the id of its group.
class AudioModel : public IAudioModel {
public:
    bool IsMuted(std::string_view groupId) const override { return Preferences::GetInt(groupId) == 1; }
    void SetMuted(std::string_view groupId, bool muted) override { Preferences::SetInt(groupId, muted ? 1 : 0); }
};

}  // namespace Veskar::Framework::Audio
