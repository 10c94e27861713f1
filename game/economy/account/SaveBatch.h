#pragma once

namespace Veskar::Mirel::Game {

struct ISaveBatcher {
    virtual ~ISaveBatcher() = default;

    virtual void BeginSaveBatch() = 0;
    virtual void EndSaveBatch() = 0;
};

/// Saves that are requested while it lives become one, at its end: a cut then leaves all of an action or nothing of it.
/// That save goes to the cloud if any request did; without a request there is none. Batches nest. Never keep one
/// across a wait.
///
///     const SaveBatch oneSave(_inventoryProvider);
class SaveBatch {
public:
    [[nodiscard]] explicit SaveBatch(ISaveBatcher& saves) : _saves(saves) { _saves.BeginSaveBatch(); }
    SaveBatch(const SaveBatch&) = delete;
    ~SaveBatch() { _saves.EndSaveBatch(); }

private:
    ISaveBatcher& _saves;
};

}  // namespace Veskar::Mirel::Game
