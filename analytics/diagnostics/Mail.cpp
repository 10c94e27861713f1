/*
 * Packs subject and body into a mailto link.
 */
#include "analytics/diagnostics/Mail.h"

#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"

namespace Veskar::Core {

void OpenMail(std::string_view subject, std::string_view body) {
    // The body is cut before encoding, so the encoded link may exceed the limit.
    Device::OpenLink(Format("mailto:?subject={0}&body={1}", EncodeAddressPart(subject),
                            EncodeAddressPart(body.substr(0, LongestMailBody))));
}

}  // namespace Veskar::Core
