/*
 * Passes the clicks of two buttons on to the rating service, which is looked up at each click, so
 * that without one a click does nothing.
 */
#include "qa/pages/RateUsDebugPage.h"

#include "player/review/RateUsService.h"

namespace Veskar::Core::RateUs {

// The toggle is read at the click, so changing it has no effect until then.
void RateUsDebugPage::OnReviewRequested() {
    if (auto* service = Services::ServiceManager::Get<RateUsService>())
        service->ShowInAppReviewPopup(_forceIarToggle->IsOn());
}

void RateUsDebugPage::OnOpenStorePage() {
    if (auto* service = Services::ServiceManager::Get<RateUsService>()) service->OpenStorePage();
}

void RateUsDebugPage::OnWake() {
    _reviewButton->OnClick().Subscribe(this, &RateUsDebugPage::OnReviewRequested);
    _storeButton->OnClick().Subscribe(this, &RateUsDebugPage::OnOpenStorePage);
}

}  // namespace Veskar::Core::RateUs
