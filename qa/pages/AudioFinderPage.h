/*
 * Declares a page that owns no sound itself: it lists them, and a pick goes to the player view,
 * which remembers it for its own buttons.
 */
#pragma once

// Lists the sounds that are loaded, to be listened to one by one, and mutes their groups.

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Toggle.h"
#include "player/audio/AudioData.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/debugmenu/FilteredListView.h"

namespace Veskar::Framework::Audio {

class AudioPlayerView : public Component {
public:
    /// Also chooses its group. Null chooses nothing.
    void SetSelectedAsset(AudioData* audio);
    // Acts on the last sound picked and does nothing when there is none.
    void PlaySelectedAudio();
    void StopSelectedAudio();

    void OnStart() override;

private:
    // Goes from service to toggle, and ToggleMute from toggle to service.
    void SetMuteButtonState();
    void ToggleMute(bool isMuted);

    Ref<Label> _selectedAssetLabel;
    Ref<Dropdown> _mixerGroupDropdown;
    Ref<Toggle> _mixerMuteToggle;
    Ref<Toggle> _debugLogsToggle;
    Ref<Button> _playButton;
    Ref<Button> _stopButton;
    // A Ref to an asset that may be unloaded, hence the test before each use.
    Ref<AudioData> _selectedAudio;
    // Looked up once in OnStart; null when there is no app or no such service.
    Ref<IAudioService> _service;

    ORVANE_MEMBERS(AudioPlayerView, (), _selectedAssetLabel, _mixerGroupDropdown, _mixerMuteToggle, _debugLogsToggle,
                   _playButton, _stopButton)
};

class AudioFinderDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;
    void OnPageOpened() override;

private:
    void BuildContent(DebugMenuFramework::UI::FilteredListView::Content& content);

    // Used unchecked when an entry is picked, so it has to be set in the scene.
    Ref<AudioPlayerView> _audioPlayerView;
    Ref<DebugMenuFramework::UI::FilteredListView> _assetListView;

    ORVANE_MEMBERS(AudioFinderDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _audioPlayerView,
                   _assetListView)
};

}  // namespace Veskar::Framework::Audio
