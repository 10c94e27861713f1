/*
 * Fills a list with the loaded sounds and plays, stops or mutes from the one picked. Opening the
 * page rebuilds the list, and a pick passes the sound to the player view, which selects its mixer
 * group and shows whether that is muted. The mute toggle belongs to the group in the dropdown, not
 * to the sound, so each change of group must refresh it.
 */
#include "qa/pages/AudioFinderPage.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "framework/flow/mono/AppMono.h"
#include "player/audio/AudioService.h"

namespace Veskar::Framework::Audio {
namespace {

// Tests every loaded asset by its run-time type, so classes derived from T are found too. The
// pointers are not owned.
template <class T>
std::vector<T*> AllLoaded() {
    std::vector<T*> found;
    for (Asset* asset : Assets::Loaded()) {
        if (auto* wanted = dynamic_cast<T*>(asset)) found.push_back(wanted);
    }
    return found;
}

}  // namespace

void AudioPlayerView::SetSelectedAsset(AudioData* audio) {
    _selectedAudio = audio;
    // Null drops the choice, so play and stop do nothing, but the label and the dropdown keep what
    // they showed.
    if (!audio) return;
    _selectedAssetLabel->SetText(audio->Name());

    // Its group may have been loaded after the list was filled.
    const std::vector<std::string>& groups = _mixerGroupDropdown->Options();
    // An absent group gives an index equal to the size. With three options that is 3, which is
    // where the option added on the next line lands, so the same index serves both cases.
    const int option = static_cast<int>(std::ranges::find(groups, audio->GroupId()) - groups.begin());
    if (option == std::ssize(groups)) _mixerGroupDropdown->AddOption(std::string(audio->GroupId()));
    _mixerGroupDropdown->SetValueSilently(option);
    // Needed because the silent set above does not run the handler that would refresh the toggle.
    SetMuteButtonState();
}

void AudioPlayerView::PlaySelectedAudio() {
    if (_selectedAudio) _selectedAudio->PlaySfx();
}

void AudioPlayerView::StopSelectedAudio() {
    if (_selectedAudio) _selectedAudio->StopSfx();
}

void AudioPlayerView::OnStart() {
    // Without an app the service stays null: the mute toggle then shows off and changes nothing,
    // while play and stop still work through the sound itself.
    if (auto* app = Flow::Mono::AppMono::Instance())
        _service = RefToInterface(app->ServiceManager().GetServiceImplementing<IAudioService>());

    _mixerGroupDropdown->ClearOptions();
    for (const AudioGroupData* group : AllLoaded<AudioGroupData>()) _mixerGroupDropdown->AddOption(group->Name());
    SetMuteButtonState();
    _debugLogsToggle->SetOnSilently(AudioService::DebugLogs());

    // Subscribed last, so that filling the widgets above cannot run the handlers.
    _mixerGroupDropdown->OnValueChanged().Subscribe(this, &AudioPlayerView::SetMuteButtonState);
    _mixerMuteToggle->OnValueChanged().Subscribe(this, &AudioPlayerView::ToggleMute);
    // The log setting is static, so this toggle works without a service.
    _debugLogsToggle->OnValueChanged().Subscribe(this, &AudioService::SetDebugLogs);
    _playButton->OnClick().Subscribe(this, &AudioPlayerView::PlaySelectedAudio);
    _stopButton->OnClick().Subscribe(this, &AudioPlayerView::StopSelectedAudio);
}

void AudioPlayerView::SetMuteButtonState() {
    const std::string group = _mixerGroupDropdown->SelectedText();
    // Set silently, or showing the state would call ToggleMute and write it back.
    _mixerMuteToggle->SetOnSilently(_service && !group.empty() && _service->IsGroupMuted(group));
}

void AudioPlayerView::ToggleMute(bool isMuted) {
    const std::string group = _mixerGroupDropdown->SelectedText();
    if (_service && !group.empty()) _service->SetGroupMuted(group, isMuted);
}

void AudioFinderDebugPage::OnWake() {
    // Must be in place before OnPageOpened asks the list to set itself up.
    _assetListView->OnSetupContent = [this](auto& content) { BuildContent(content); };
}

void AudioFinderDebugPage::OnPageOpened() {
    _assetListView->SetupContent();
    DebugMenuPage::OnPageOpened();
}

void AudioFinderDebugPage::BuildContent(DebugMenuFramework::UI::FilteredListView::Content& content) {
    for (AudioData* audio : AllLoaded<AudioData>()) {
        // Keeps a Ref, as the sound may be unloaded while its entry is still listed; the view
        // accepts the null that Get then gives.
        content[audio->Name()] = [this, audio = Ref(audio)](const std::string&) {
            _audioPlayerView->SetSelectedAsset(audio.Get());
        };
    }
}

}  // namespace Veskar::Framework::Audio
