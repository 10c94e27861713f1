#pragma once

#include "engine/base/Random.h"
#include "game/combat/drops/DropData.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game::Drops::Data {

/// What a pick-up of money is worth. Each call draws anew.
struct ICurrencyCollectData {
    virtual ~ICurrencyCollectData() = default;
    /// From the least value up to, not including, the greatest.
    virtual int GetValue() = 0;
    /// Null is a blank.
    virtual CurrencyData* GetData() = 0;
};

class CurrencyCollectData : public CollectData, public ICurrencyCollectData {
public:
    int GetValue() override { return Random::Range(_minValue, _maxValue); }
    CurrencyData* GetData() override { return _currencyData; }

private:
    CurrencyData* _currencyData = nullptr;
    int _minValue = 0;
    int _maxValue = 0;

    ORVANE_MEMBERS(CurrencyCollectData, (CollectData), _currencyData, _minValue, _maxValue)
};

struct CurrencyWithChanceData {
    float Chance = 0;
    Game::CurrencyData* CurrencyData = nullptr;

    ORVANE_MEMBERS(CurrencyWithChanceData, (), Chance, CurrencyData)
};

class RandomCurrencyData {
public:
    /// Null as often as the chances fall short of 1.
    CurrencyData* GetRandomCurrencyData();

private:
    std::vector<CurrencyWithChanceData> _collectWithChanceData;
    RandomGenerator _random;

    ORVANE_MEMBERS(RandomCurrencyData, (), _collectWithChanceData)
};

class RandomCurrencyCollectData : public CollectData, public ICurrencyCollectData {
public:
    int GetValue() override { return Random::Range(_minValue, _maxValue); }
    CurrencyData* GetData() override { return Data.GetRandomCurrencyData(); }

    RandomCurrencyData Data;

private:
    int _minValue = 0;
    int _maxValue = 0;

    ORVANE_MEMBERS(RandomCurrencyCollectData, (CollectData), Data, _minValue, _maxValue)
};

}  // namespace Veskar::Mirel::Game::Drops::Data
