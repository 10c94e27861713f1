#include "framework/flow/FlowMessageFilters.h"

#include <algorithm>
#include <regex>

#include "framework/flow/FlowMessages.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Flow {

bool ChainableFlowMessageFilter::Filter(const IFlowMessage& message) const {
    return FilterInternal(message) && (!Chained || Chained->Filter(message));
}

bool InputFlowMessageFilter::FilterInternal(const IFlowMessage& message) const {
    const bool isFromInput = dynamic_cast<const InputFlowMessage*>(&message);
    return isFromInput != Invert();
}

bool RegexFlowMessageFilter::FilterInternal(const IFlowMessage& message) const {
    return std::regex_search(message.AsString(), std::regex(Pattern)) != Invert();
}

bool ORLogicFlowMessageFilter::Filter(const IFlowMessage& message) const {
    return (_filterA->Filter(message) || _filterB->Filter(message)) != Invert();
}

bool ANDLogicFlowMessageFilter::Filter(const IFlowMessage& message) const {
    return (_filterA->Filter(message) && _filterB->Filter(message)) != Invert();
}

bool XORLogicFlowMessageFilter::Filter(const IFlowMessage& message) const {
    const bool passesA = _filterA->Filter(message);
    const bool passesB = _filterB->Filter(message);
    return (passesA != passesB) != Invert();
}

bool FlowMessageFilterList::AddFilter(std::string key, std::shared_ptr<IFlowMessageFilter> filter, int priority) {
    if (std::any_of(_filters.begin(), _filters.end(), [&](const OrderedFilter& entry) { return entry.Key == key; })) {
        Logging::LogUtils::ErrorLog("Filter with key " + key + " already exists");
        return false;
    }
    const auto comesLater = [&](const OrderedFilter& entry) { return entry.Priority > priority; };
    _filters.insert(std::find_if(_filters.begin(), _filters.end(), comesLater),
                    {std::move(key), std::move(filter), priority});
    return true;
}

bool FlowMessageFilterList::RemoveFilter(const std::string& key) {
    std::erase_if(_filters, [&](const OrderedFilter& entry) { return entry.Key == key; });
    return true;
}

bool FlowMessageFilterList::Filter(const IFlowMessage& message) const {
    return std::all_of(_filters.begin(), _filters.end(),
                       [&](const OrderedFilter& entry) { return entry.Filter->Filter(message) != _invert; });
}

}  // namespace Veskar::Framework::Flow
