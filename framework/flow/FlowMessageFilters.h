#pragma once

// Filters decide which messages a state queues. Each state has one list, empty at first, which lets all pass.

#include <vector>

#include "framework/flow/IFlowMessage.h"

namespace Veskar::Framework::Flow {

/// A message has to pass this filter's own test, inverted or not, and then the chained filter.
class ChainableFlowMessageFilter : public IFlowMessageFilter {
public:
    explicit ChainableFlowMessageFilter(std::shared_ptr<IFlowMessageFilter> chained = {}, bool invert = false)
        : Chained(std::move(chained)), _invert(invert) {}

    bool Filter(const IFlowMessage& message) const override;
    bool Invert() const final { return _invert; }
    void SetInvert(bool invert) { _invert = invert; }

    std::shared_ptr<IFlowMessageFilter> Chained;

protected:
    /// The own test, with `Invert` taken into account.
    virtual bool FilterInternal(const IFlowMessage& message) const = 0;

private:
    bool _invert;
};

/// Passes what comes from an input.
class InputFlowMessageFilter : public ChainableFlowMessageFilter {
public:
    using ChainableFlowMessageFilter::ChainableFlowMessageFilter;

protected:
    bool FilterInternal(const IFlowMessage& message) const override;
};

/// Passes messages in whose text the pattern is found.
class RegexFlowMessageFilter : public ChainableFlowMessageFilter {
public:
    explicit RegexFlowMessageFilter(std::string pattern, std::shared_ptr<IFlowMessageFilter> chained = {},
                                    bool invert = false)
        : ChainableFlowMessageFilter(std::move(chained), invert), Pattern(std::move(pattern)) {}

    std::string Pattern;

protected:
    bool FilterInternal(const IFlowMessage& message) const override;
};

class LogicFlowMessageFilterBase : public IFlowMessageFilter {
public:
    LogicFlowMessageFilterBase(std::shared_ptr<IFlowMessageFilter> filterA, std::shared_ptr<IFlowMessageFilter> filterB,
                               bool invert = false)
        : _filterA(std::move(filterA)), _filterB(std::move(filterB)), _invert(invert) {}

    bool Invert() const final { return _invert; }

protected:
    std::shared_ptr<IFlowMessageFilter> _filterA;
    std::shared_ptr<IFlowMessageFilter> _filterB;

private:
    bool _invert;
};

struct ORLogicFlowMessageFilter : LogicFlowMessageFilterBase {
    using LogicFlowMessageFilterBase::LogicFlowMessageFilterBase;
    bool Filter(const IFlowMessage& message) const override;
};

struct ANDLogicFlowMessageFilter : LogicFlowMessageFilterBase {
    using LogicFlowMessageFilterBase::LogicFlowMessageFilterBase;
    bool Filter(const IFlowMessage& message) const override;
};

struct XORLogicFlowMessageFilter : LogicFlowMessageFilterBase {
    using LogicFlowMessageFilterBase::LogicFlowMessageFilterBase;
    bool Filter(const IFlowMessage& message) const override;
};

/// Passes a message that every filter passes; inverted, one that every filter refuses.
class FlowMessageFilterList : public IFlowMessageFilterList {
public:
    explicit FlowMessageFilterList(bool invert = false) : _invert(invert) {}

    bool AddFilter(std::string key, std::shared_ptr<IFlowMessageFilter> filter, int priority) override;
    bool RemoveFilter(const std::string& key) override;
    bool Filter(const IFlowMessage& message) const override;
    bool Invert() const override { return _invert; }
    void SetInvert(bool invert) { _invert = invert; }

private:
    struct OrderedFilter {
        std::string Key;
        std::shared_ptr<IFlowMessageFilter> Filter;
        int Priority;
    };

    std::vector<OrderedFilter> _filters;
    bool _invert;
};

}  // namespace Veskar::Framework::Flow
