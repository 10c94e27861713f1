#pragma once

// The three states that the consent flow shows. Each pops itself when it is done; none can be declined.

#include "framework/flow/FSBase.h"
#include "player/consent/IRemainingDownload.h"
#include "player/localisation/LocalisedLabels.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Framework::Consent {

struct IAttProvider;
struct IConsentService;

class FMConsentPopup : public Flow::FMBaseUI {
public:
    bool IgnoreDownloadSize = false;

    std::shared_ptr<Flow::IFlowView> GetFlowView() override;

    void ShowExpiredVariant();
    void SetDownloadText(const std::string& size);
    void HideDownloadText();

private:
    std::string _expiredVariantDescriptionLocKey;
    Ref<Core::Localisation::LocalisedTyplex> _downloadSizeText;
    Ref<Core::Localisation::LocalisedTyplex> _descriptionText;

    ORVANE_MEMBERS(FMConsentPopup, (FMBaseUI), IgnoreDownloadSize, _expiredVariantDescriptionLocKey, _downloadSizeText,
                   _descriptionText)
};

class FVConsentPopup final : public Flow::FVBaseUI {
public:
    explicit FVConsentPopup(FMConsentPopup& flowMono) : FVBaseUI(flowMono), FlowMono(&flowMono) {}

    const Ref<FMConsentPopup> FlowMono;
};

class FSConsentPopup final : public Flow::FSBase {
public:
    /// Without a downloader the download line is hidden.
    FSConsentPopup(IConsentService& consentService, IRemainingDownload* contentDownloader);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Flow::IFlowMessage& message) override;

private:
    void SetupPopupMono(FMConsentPopup& popup);

    IConsentService& _consentService;
    IRemainingDownload* _contentDownloader;
};

class FMAttBenefitsPopup : public Flow::FMBaseUI {
    ORVANE_MEMBERS(FMAttBenefitsPopup, (FMBaseUI))
};

/// Says what the system is about to ask.
class FSAttBenefitsPopup final : public Flow::FSBase {
public:
    FSAttBenefitsPopup();

protected:
    ProcessResult ProcessMessage(const Flow::IFlowMessage& message) override;
};

/// Shows nothing itself, and lasts as long as the system's prompt.
class FSAttPopup final : public Flow::FSBase {
public:
    explicit FSAttPopup(std::shared_ptr<IAttProvider> attProvider) : _attProvider(std::move(attProvider)) {}

protected:
    void StateEntry_Active() override;
    void StateUpdate_Active() override;

private:
    std::shared_ptr<IAttProvider> _attProvider;
    std::optional<Task<bool>> _request;
};

}  // namespace Veskar::Framework::Consent
