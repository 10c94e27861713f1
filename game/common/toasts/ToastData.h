#pragma once

// The short banners that announce a wave, an objective or what has happened to the crew.

#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"

namespace Orvane {
class Sprite;
}
namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game {

/// Which display shows a toast.
enum class ToastFormatType { ArenaToast, ObjectiveToast, CommanderToast, TrooperToast };
ORVANE_ENUM(ToastFormatType, ArenaToast, ObjectiveToast, CommanderToast, TrooperToast)

struct ToastData : Asset {
    Sprite* IconBackgroundImage = nullptr;
    Sprite* IconImage = nullptr;
    Sprite* BannerImage = nullptr;
    std::string ToastText;
    bool ShowFullScreenWarning = false;  // tints the ground for as long as it shows
    Colour FullScreenWarningColour;
    float Duration = 0;
    float TimelineOffset = 0;                          // seconds by which it comes before its item of the timeline
    Framework::Audio::AudioData* AudioData = nullptr;  // null for silence

    ORVANE_MEMBERS(ToastData, (Asset), IconBackgroundImage, IconImage, BannerImage, ToastText, ShowFullScreenWarning,
                   FullScreenWarningColour, Duration, TimelineOffset, AudioData)
};

struct SequenceToastData : ToastData {
    ToastFormatType FormatType = ToastFormatType::ArenaToast;

    ORVANE_MEMBERS(SequenceToastData, (ToastData), FormatType)
};

struct ObjectiveToastData : ToastData {
    Sprite* AdvantageBannerImage = nullptr;
    Sprite* AdvantageTrooperImage = nullptr;

    ORVANE_MEMBERS(ObjectiveToastData, (ToastData), AdvantageBannerImage, AdvantageTrooperImage)
};

}  // namespace Veskar::Mirel::Game
