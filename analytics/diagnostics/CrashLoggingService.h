/*
 * Puts one provider, chosen at construction, behind a service that keeps no copy of what passes
 * through it. The user id and the metadata go straight to that provider, and metadata is read back
 * from it too. With `BasicCrashLoggingProvider` everything is dropped. The report types are plain
 * data beside this path.
 */
#pragma once

// Tells whoever collects crash reports who the player is, and what else a report should say.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "framework/locator/ServiceManager.h"

namespace Veskar::Core {

// What an implementation must offer. The destructor is virtual so that one can also be deleted
// through this interface.
struct ICrashLoggingProvider {
    virtual ~ICrashLoggingProvider() = default;

    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetCustomMetadataItem(const std::string& key, const std::string& value) = 0;
    virtual std::string GetCustomMetadataItem(const std::string& key) const = 0;
};

/// Records nothing.
class BasicCrashLoggingProvider final : public ICrashLoggingProvider {
public:
    void SetUserId(const std::string&) override {}
    void SetCustomMetadataItem(const std::string&, const std::string&) override {}
    // Empty even for a key that was just set, so callers cannot rely on reading back what they
    // wrote.
    std::string GetCustomMetadataItem(const std::string&) const override { return ""; }
};

// Either a text or a block of bytes under a file name. The factories fill the one that fits `Type`
// and leave the other empty.
struct ErrorReportAttachment {
    enum class AttachmentType { Text, Binary };

    static ErrorReportAttachment AttachmentWithText(std::string text, std::string fileName);
    static ErrorReportAttachment AttachmentWithBinary(std::vector<std::uint8_t> data, std::string fileName,
                                                      std::string contentType);

    std::string Text;
    std::vector<std::uint8_t> Data;
    std::string FileName;
    std::string ContentType;  // of the data
    // Tells a reader which of `Text` and `Data` to use; an attachment made without a factory
    // counts as text.
    AttachmentType Type = AttachmentType::Text;
};

// The numbers and flags have defaults, so an object that nobody has filled in reads as process 0
// and neither a crash nor a kill.
struct ErrorReportData {
    std::string ToString() const;

    std::string Id;
    DateTime AppStartTime;
    DateTime AppErrorTime;
    std::string ExceptionMessage;
    std::string ExceptionStackTrace;
    int ProcessId = 0;
    std::string ReporterKey;
    std::string ReporterSignal;
    bool IsCrash = false;
    bool IsAppKill = false;
};

class CrashLoggingService final : public Services::IService {
public:
    enum class ForcedCrashCategory { FatalErrorCrash, AccessViolation, Abort, PureVirtualFunction };

    // The provider must not be null: the methods that use it do not check.
    explicit CrashLoggingService(std::shared_ptr<ICrashLoggingProvider> provider) : _provider(std::move(provider)) {}

    void HandleUpdate(float) override {}

    /// The full name of its class.
    std::string GetCrashProviderName() const;
    void SetUserId(const std::string& userId);
    void SetCustomMetadataItem(const std::string& key, const std::string& value);
    std::string GetCustomMetadataItem(const std::string& key) const;

    /// Neither has an effect: a provider has no operation for them.
    void TrackError(const std::string& /*errorMessage*/, const OrderedMap<std::string, std::string>& /*properties*/,
                    const std::vector<ErrorReportAttachment>& /*attachments*/) {}
    static void ForceCrash(ForcedCrashCategory) {}

private:
    // Shared, so the creator may keep the provider too; the service never exchanges it.
    std::shared_ptr<ICrashLoggingProvider> _provider;
};

}  // namespace Veskar::Core
