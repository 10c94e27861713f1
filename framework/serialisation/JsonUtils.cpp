#include "framework/serialisation/JsonUtils.h"

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Serialisation {

std::string JsonUtils::TextOrEmpty(Callback<std::string> write) {
    try {
        return write();
    } catch (const std::exception& failure) {
        Logging::LogUtils::ErrorLog(Format("{0}: {1}", DottedName(typeid(failure)), failure.what()));
        return {};
    }
}

}  // namespace Veskar::Framework::Serialisation
