#pragma once

// Arbitration decides one value among several claimants. Each contestant offers a value with a bid; the arbitrator
// names the highest bidder (or the lowest) the winner, and tells its handler when the winner or the value changes.
// Of equal bids the one that came first wins.

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"

namespace Veskar::Framework::Arbitration {

template <class BidObj, class ValueObj>
struct IArbitrationContestant {
    virtual ~IArbitrationContestant() = default;
    virtual std::string Name() const = 0;
    virtual BidObj Bid() const = 0;
    virtual ValueObj Value() const = 0;
};

template <class BidObj, class ValueObj>
class ArbitrationContestant : public IArbitrationContestant<BidObj, ValueObj> {
public:
    ArbitrationContestant(BidObj bid, ValueObj value, std::string name = {})
        : _name(std::move(name)), _bid(std::move(bid)), _value(std::move(value)) {}

    static auto CreateContestant(BidObj bid, ValueObj value, std::string name = {}) {
        return std::make_shared<ArbitrationContestant>(std::move(bid), std::move(value), std::move(name));
    }

    std::string Name() const override { return _name; }
    BidObj Bid() const override { return _bid; }
    ValueObj Value() const override { return _value; }

private:
    std::string _name;
    BidObj _bid;
    ValueObj _value;
};

template <class ValueObj>
struct ArbitrationContestantIntBid : ArbitrationContestant<int, ValueObj> {
    using ArbitrationContestant<int, ValueObj>::ArbitrationContestant;

    static auto CreateContestant(int bid, ValueObj value) {
        return std::make_shared<ArbitrationContestantIntBid>(bid, std::move(value), "CreateContestant");
    }
};

template <class BidObj, class ValueObj>
struct IArbitrationEventHandler {
    virtual ~IArbitrationEventHandler() = default;
    /// Null when the last contestant has left.
    virtual void OnWinningContestantChanged(const IArbitrationContestant<BidObj, ValueObj>* winner) = 0;
    virtual void OnValueChanged(const ValueObj& value) = 0;
};

template <class BidObj, class ValueObj>
struct ArbitrationEventHandler : IArbitrationEventHandler<BidObj, ValueObj> {
    Event<const IArbitrationContestant<BidObj, ValueObj>*> OnWinningContestantChangedEvent;
    Event<const ValueObj&> OnValueChangedEvent;

    void OnWinningContestantChanged(const IArbitrationContestant<BidObj, ValueObj>* winner) override {
        OnWinningContestantChangedEvent.Raise(winner);
    }
    void OnValueChanged(const ValueObj& value) override { OnValueChangedEvent.Raise(value); }
};

template <class BidObj, class ValueObj>
struct IArbitrator {
    using Contestant = std::shared_ptr<IArbitrationContestant<BidObj, ValueObj>>;

    virtual ~IArbitrator() = default;
    /// False when it takes part already.
    virtual bool AddContestant(Contestant contestant) = 0;
    virtual void RemoveContestant(Contestant contestant) = 0;
    virtual void RemoveContestantsByName(const std::string& name) = 0;
    /// The default of its type while there is no winner.
    virtual ValueObj CurrentValue() const = 0;
    virtual Contestant CurrentWinner() const = 0;
};

template <class BidObj, class ValueObj>
class SortedListArbitrator : public IArbitrator<BidObj, ValueObj> {
public:
    using typename IArbitrator<BidObj, ValueObj>::Contestant;
    using Handler = std::shared_ptr<IArbitrationEventHandler<BidObj, ValueObj>>;

    /// A first winner whose value is `defaultValue` is no change of value.
    explicit SortedListArbitrator(Handler eventHandler = {}, bool highestBidderWins = true, ValueObj defaultValue = {})
        : _eventHandler(std::move(eventHandler)),
          _highestBidderWins(highestBidderWins),
          _rememberedValue(std::move(defaultValue)) {}

    bool HighestBidderWins() const { return _highestBidderWins; }
    const Handler& EventHandler() const { return _eventHandler; }
    ValueObj CurrentValue() const override { return _cachedWinner ? _cachedWinner->Value() : ValueObj{}; }
    Contestant CurrentWinner() const override { return _cachedWinner; }

    bool AddContestant(Contestant contestant) override {
        if (!contestant || std::count(_contestants.begin(), _contestants.end(), contestant) > 0) return false;
        _contestants.push_back(std::move(contestant));
        OnContestantsChanged();
        return true;
    }

    void RemoveContestant(Contestant contestant) override {
        if (std::erase(_contestants, contestant) > 0) OnContestantsChanged();
    }

    void RemoveContestantsByName(const std::string& name) override {
        const auto hasName = [&](const Contestant& contestant) { return contestant->Name() == name; };
        if (std::erase_if(_contestants, hasName) > 0) OnContestantsChanged();
    }

    void RemoveAllContestants() {
        _contestants.clear();
        OnContestantsChanged();
    }

private:
    void OnContestantsChanged() {
        std::stable_sort(_contestants.begin(), _contestants.end(), [this](const Contestant& a, const Contestant& b) {
            return _highestBidderWins ? b->Bid() < a->Bid() : a->Bid() < b->Bid();
        });
        const Contestant winner = _contestants.empty() ? nullptr : _contestants.front();
        if (winner == _cachedWinner) return;

        // When the last contestant leaves, its value is remembered and no change of value is told.
        _cachedWinner = winner;
        const bool valueChanged = winner && !(winner->Value() == _rememberedValue);
        if (valueChanged) _rememberedValue = winner->Value();

        if (!_eventHandler) return;
        _eventHandler->OnWinningContestantChanged(winner.get());
        if (valueChanged) _eventHandler->OnValueChanged(CurrentValue());
    }

    Handler _eventHandler;
    bool _highestBidderWins;
    ValueObj _rememberedValue;
    std::vector<Contestant> _contestants;  // the best first
    Contestant _cachedWinner;
};

}  // namespace Veskar::Framework::Arbitration
