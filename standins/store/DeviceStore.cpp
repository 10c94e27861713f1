/*
 * Answers a review request one frame later with a fixed ticket, and hands the prompt and both
 * store pages to the device, whatever ticket or application id it is given.
 */
#include "standins/store/DeviceStore.h"

#include "engine/base/Tasks.h"
#include "engine/device/Device.h"

namespace Veskar::StandIns {

Task<std::optional<std::string>> DeviceStore::RequestReviewFlow() {
    co_await NextFrame();
    co_return std::string("review");
}

void DeviceStore::LaunchReviewFlow(const std::string&) {
    Device::RequestReview();
}

void DeviceStore::OpenGpStorePage(const std::string&) {
    Device::OpenStorePage();
}

void DeviceStore::OpenAmazonStorePage(const std::string&) {
    Device::OpenStorePage();
}

}  // namespace Veskar::StandIns
