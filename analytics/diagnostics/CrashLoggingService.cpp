/*
 * Passes the player's id and the metadata on to the provider, and builds the plain data of error
 * reports. Each service method is one call on that provider, which must therefore not be null.
 */
#include "analytics/diagnostics/CrashLoggingService.h"

#include "engine/base/Format.h"
#include "engine/reflect/TypeInfo.h"

namespace Veskar::Core {

ErrorReportAttachment ErrorReportAttachment::AttachmentWithText(std::string text, std::string fileName) {
    // `Data` and `ContentType` stay empty. C++ wants these initialisers in the order of the
    // fields, so moving a field in the header breaks both factories.
    return {.Text = std::move(text), .FileName = std::move(fileName), .Type = AttachmentType::Text};
}

ErrorReportAttachment ErrorReportAttachment::AttachmentWithBinary(std::vector<std::uint8_t> data, std::string fileName,
                                                                  std::string contentType) {
    return {.Data = std::move(data),
            .FileName = std::move(fileName),
            .ContentType = std::move(contentType),
            .Type = AttachmentType::Binary};
}

std::string ErrorReportData::ToString() const {
    constexpr const char* britishTime = "dd/MM/yyyy HH:mm:ss zzz";
    // The places are numbered from 0 again in each `Format` call, so a new field needs a number
    // only within its own part.
    return Format("ErrorReportData Id={0} - AppStartTime={1} - AppErrorTime={2} - ExceptionMessage={3}", Id,
                  AppStartTime.ToString(britishTime), AppErrorTime.ToString(britishTime), ExceptionMessage) +
           Format(" - ExceptionStackTrace={0} - ProcessId={1} - ReporterKey={2} - ReporterSignal={3}",
                  ExceptionStackTrace, ProcessId, ReporterKey, ReporterSignal) +
           Format(" - IsCrash={0} - IsAppKill={1}", IsCrash, IsAppKill);
}

std::string CrashLoggingService::GetCrashProviderName() const {
    // `typeid` gives the class of the object itself only through a reference to a polymorphic
    // type; applied to `_provider` it would name the smart pointer.
    const ICrashLoggingProvider& provider = *_provider;
    return DottedName(typeid(provider));
}

void CrashLoggingService::SetUserId(const std::string& userId) {
    _provider->SetUserId(userId);
}

void CrashLoggingService::SetCustomMetadataItem(const std::string& key, const std::string& value) {
    _provider->SetCustomMetadataItem(key, value);
}

std::string CrashLoggingService::GetCustomMetadataItem(const std::string& key) const {
    return _provider->GetCustomMetadataItem(key);
}

}  // namespace Veskar::Core
