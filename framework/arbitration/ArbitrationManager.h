#pragma once

// A manager keeps one arbitrator for each identifier, turns preference records into contestants, and delivers changes
// of value in batches, when its owner calls `Update`.

#include <map>

#include "engine/base/Errors.h"
#include "engine/reflect/Enums.h"
#include "framework/arbitration/Arbitrator.h"

namespace Veskar::Framework::Arbitration {

template <class IdT, class BidT, class ValueT>
struct ArbitrationPreferences {
    IdT ID{};
    BidT Bid{};
    ValueT Val{};
    std::string Name;

    bool operator==(const ArbitrationPreferences&) const = default;
};

template <class IdT, class BidT, class ValueT>
class ArbitrationManager {
public:
    using Preferences = ArbitrationPreferences<IdT, BidT, ValueT>;
    using Arbitrator = SortedListArbitrator<BidT, ValueT>;
    using OnArbitratorChanged = std::function<void(IdT, const ValueT&)>;

    explicit ArbitrationManager(ValueT globalDefaultValue = {}) : _globalDefaultValue(std::move(globalDefaultValue)) {}
    ArbitrationManager(const ArbitrationManager&) = delete;
    ArbitrationManager& operator=(const ArbitrationManager&) = delete;
    virtual ~ArbitrationManager() = default;

    /// Once in every `Update` that had something to deliver.
    Event<> ArbitrationChanged;

    /// Throws `ArgumentError` when the identifier has one already.
    void AddArbitrator(IdT id, OnArbitratorChanged onChange) {
        if (_arbitrators.contains(id)) throw ArgumentError("id", "This identifier has an arbitrator already.");
        _arbitrators.emplace(id, CreateArbitrator(id, std::move(onChange)));
    }

    /// Ignored when its identifier has no arbitrator. Of equal records only the last one added can be removed again.
    void AddContestant(const Preferences& preferences, const std::string& name = {}) {
        const auto arbitrator = _arbitrators.find(preferences.ID);
        if (arbitrator == _arbitrators.end()) return;
        const Contestant contestant = CreateContestant(preferences.Bid, preferences.Val, name);
        TakeContestantOf(preferences);
        _contestants.emplace_back(preferences, contestant);
        arbitrator->second.AddContestant(contestant);
    }

    void RemoveContestant(const Preferences& preferences) {
        if (const Contestant contestant = TakeContestantOf(preferences)) {
            _arbitrators.at(preferences.ID).RemoveContestant(contestant);
        }
    }

    void AddContestants(const std::vector<Preferences>& all, const std::string& name = {}) {
        for (const Preferences& preferences : all) AddContestant(preferences, name);
    }

    void RemoveContestants(const std::vector<Preferences>& all) {
        for (const Preferences& preferences : all) RemoveContestant(preferences);
    }

    /// Tells the latest value of every identifier that has changed, as they first changed. What the listeners change
    /// meanwhile waits for the next call.
    void Update() {
        if (_pendingContestantChanges.empty()) return;
        for (const Change& change : std::exchange(_pendingContestantChanges, {})) {
            if (change.OnChange) change.OnChange(change.Id, change.Value);
        }
        ArbitrationChanged.Raise();
    }

protected:
    using Contestant = typename Arbitrator::Contestant;

    virtual Contestant CreateContestant(BidT bid, ValueT value, const std::string& name) {
        return ArbitrationContestant<BidT, ValueT>::CreateContestant(std::move(bid), std::move(value), name);
    }

private:
    struct Change {
        IdT Id;
        ValueT Value;
        OnArbitratorChanged OnChange;
    };

    Arbitrator CreateArbitrator(IdT id, OnArbitratorChanged onChange) {
        const auto handler = std::make_shared<ArbitrationEventHandler<BidT, ValueT>>();
        handler->OnValueChangedEvent.Subscribe([this, id, onChange](const ValueT& value) {
            Note({id, value, onChange});
        });
        return Arbitrator(handler, true, _globalDefaultValue);
    }

    void Note(Change change) {
        for (Change& pending : _pendingContestantChanges) {
            if (pending.Id != change.Id) continue;
            pending = std::move(change);
            return;
        }
        _pendingContestantChanges.push_back(std::move(change));
    }

    Contestant TakeContestantOf(const Preferences& preferences) {
        const auto isIts = [&](const auto& entry) { return entry.first == preferences; };
        const auto entry = std::find_if(_contestants.begin(), _contestants.end(), isIts);
        if (entry == _contestants.end()) return nullptr;
        Contestant contestant = std::move(entry->second);
        _contestants.erase(entry);
        return contestant;
    }

    std::map<IdT, Arbitrator> _arbitrators;
    std::vector<std::pair<Preferences, Contestant>> _contestants;  // few, and a value need not be hashable
    std::vector<Change> _pendingContestantChanges;
    ValueT _globalDefaultValue;
};

/// One arbitrator for each member of an enum that `ORVANE_ENUM` has listed.
template <class EnumType, class BidT, class ValueT>
class EnumArbitrationManager : public ArbitrationManager<EnumType, BidT, ValueT> {
public:
    using Preferences = ArbitrationPreferences<EnumType, BidT, ValueT>;
    using ArbitrationManager<EnumType, BidT, ValueT>::ArbitrationManager;

    /// Subscribe before `Init`: later subscribers are not told.
    Event<EnumType, const ValueT&> ArbitratorChanged;

    void Init() {
        for (const EnumType member : EnumValues<EnumType>()) {
            this->AddArbitrator(member, [subscribers = ArbitratorChanged](EnumType id, const ValueT& value) {
                subscribers.Raise(id, value);
            });
        }
    }

    /// The same bid and value for every member, except where one of `addition` bids more.
    static std::vector<Preferences> All(BidT bid, ValueT value = {}, const std::vector<Preferences>& addition = {},
                                        const std::string& sourceFilePath = {}) {
        std::vector<Preferences> all;
        for (const EnumType member : EnumValues<EnumType>()) {
            Preferences& best = all.emplace_back(Preferences{member, bid, value, sourceFilePath});
            for (const Preferences& other : addition) {
                if (other.ID == member && best.Bid < other.Bid) best = other;
            }
        }
        return all;
    }
};

}  // namespace Veskar::Framework::Arbitration
