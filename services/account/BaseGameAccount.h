#pragma once

// An account is the player's record with an identity, its JSON form and a way to ask for a save. The saving itself is
// the work of the account service, which owns the account.

#include "engine/reflect/TypeOf.h"
#include "services/account/IAccount.h"

namespace Veskar::Framework::Account {

/// The part of `BaseGameAccount` that is the same for every class of record.
class GameAccountCore : public IAccount, public Referable {
public:
    /// Both stand around those of the service. A save whose task fails raises only the first.
    Event<IAccount&> StartingSave;
    Event<TimeSpan> SaveCompleted;

    const std::string& ID() const override { return _id; }

    BufferedDictionary<int>& Ints() final { return _data->Ints(); }
    BufferedDictionary<float>& Floats() final { return _data->Floats(); }
    BufferedDictionary<std::string>& Strings() final { return _data->Strings(); }
    BufferedDictionary<bool>& Bools() final { return _data->Bools(); }
    BufferedDictionary<DateTime>& Dates() final { return _data->Dates(); }
    BufferedDictionary<TimeSpan>& Durations() final { return _data->Durations(); }
    AccountBufferedSet<std::string>& Tags() final { return _data->Tags(); }

    bool TrySerialize(std::string& json) final;
    bool TryDeserialize(std::string_view json) final;
    Task<bool> RequestSave(bool local = true, bool remote = true) override;

protected:
    GameAccountCore(IAccountService& accountService, std::shared_ptr<BaseData> data, std::string id)
        : _data(std::move(data)), _accountService(accountService), _id(std::move(id)) {}

    /// Runs when a read has replaced the record, and with it every section: views of the record attach again here.
    virtual void LinkAccess() {}

    std::shared_ptr<BaseData> _data;

private:
    virtual const TypeInfo& RecordClass() const = 0;
    virtual std::shared_ptr<BaseData> NewRecord() const = 0;

    IAccountService& _accountService;
    std::string _id;
    bool _serializing = false;
};

template <std::derived_from<BaseData> T>
class BaseGameAccount : public GameAccountCore {
protected:
    BaseGameAccount(IAccountService& accountService, std::shared_ptr<T> data, std::string id)
        : GameAccountCore(accountService, std::move(data), std::move(id)) {}
    BaseGameAccount(IAccountService& accountService, std::string id)
        : GameAccountCore(accountService, std::make_shared<T>(), std::move(id)) {}

    std::shared_ptr<T> Data() const { return std::static_pointer_cast<T>(_data); }

private:
    const TypeInfo& RecordClass() const final { return TypeOf<T>(); }
    std::shared_ptr<BaseData> NewRecord() const final { return std::make_shared<T>(); }
};

}  // namespace Veskar::Framework::Account
