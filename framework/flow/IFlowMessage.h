#pragma once

#include <memory>
#include <string>

#include "engine/reflect/Members.h"

namespace Veskar::Framework::Flow {

/// How a screen learns that something happened. States tell messages apart by their text.
struct IFlowMessage {
    enum class ProcessResult {
        OK_Ignored,
        OK_Actioned,
        OK_ActionedExclusive,  ///< the messages behind this one are discarded
        Error,
    };
    ORVANE_NESTED_ENUM(ProcessResult, OK_Ignored, OK_Actioned, OK_ActionedExclusive, Error)

    virtual ~IFlowMessage() = default;
    virtual std::string AsString() const = 0;
};

struct IFlowMessageFilter {
    virtual ~IFlowMessageFilter() = default;
    /// True when the message passes.
    virtual bool Filter(const IFlowMessage& message) const = 0;
    virtual bool Invert() const = 0;
};

struct IFlowMessageFilterList : IFlowMessageFilter {
    /// Filters are asked by rising priority. False, with an error logged, when the key is taken.
    virtual bool AddFilter(std::string key, std::shared_ptr<IFlowMessageFilter> filter, int priority) = 0;
    /// Always true.
    virtual bool RemoveFilter(const std::string& key) = 0;
};

}  // namespace Veskar::Framework::Flow
