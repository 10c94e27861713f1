#include "game/economy/account/ActiveAccountService.h"

#include "game/economy/account/PlayTimeTracker.h"

namespace Veskar::Mirel::Game {

Task<bool> ActiveAccountService::RequestSave(Framework::Account::IAccount& account, bool local, bool remote) {
    if (&account != ActiveAccount().get()) {
        Framework::Logging::LogUtils::WarningLog("An account that is not the active one is not saved.");
        co_return false;
    }
    if (_openBatches == 0) co_return co_await Save(local, remote);

    if (!_batchedSave) _batchedSave.emplace(BatchedSave());
    _batchedSave->IsLocal |= local;
    _batchedSave->IsRemote |= remote;
    co_return co_await _batchedSave->Outcome.GetTask();
}

void ActiveAccountService::EndSaveBatch() {
    if (--_openBatches == 0 && _batchedSave) SaveBatched(*std::exchange(_batchedSave, std::nullopt));
}

Task<bool> ActiveAccountService::Save(bool local, bool remote) {
    const Ref self(this);
    const Stopwatch stopwatch = Stopwatch::StartNew();
    const std::shared_ptr<GameAccount> account = ActiveAccount();

    account->PlayTimeTracker.SetValues();
    CallStartingSaveCallback(*account);  // before the commit, so that what a listener writes goes along
    std::shared_ptr<BaseData> data = account->PrepareForSave();

    const bool isSaved = co_await Store(std::move(data), local, remote);
    if (self) CallSaveCompletedCallback(TimeSpan::FromSeconds(stopwatch.Seconds()));
    co_return isSaved;
}

Task<> ActiveAccountService::SaveBatched(BatchedSave save) {
    try {
        save.Outcome.Succeed(co_await Save(save.IsLocal, save.IsRemote));
    } catch (...) {
        save.Outcome.Fail(std::current_exception());
    }
}

}  // namespace Veskar::Mirel::Game
