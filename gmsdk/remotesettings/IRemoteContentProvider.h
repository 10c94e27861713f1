#pragma once

// What remote settings need of the content engine.

#include "gmsdk/remotesettings/SettingsTypes.h"

namespace Veskar::Core::RemoteSettingsService {

class GameSettingsDataModelProvider;

struct IOtaCatalog {
    virtual ~IOtaCatalog() = default;

    /// A model for each entry that holds one of the provider's types. One that cannot be read is logged and left out.
    virtual SettingsList BuildSettingsList(const GameSettingsDataModelProvider& provider) const = 0;
};

struct IContentCatalogModel {
    virtual ~IContentCatalogModel() = default;

    /// Whether it came from the server, in this run or an earlier one.
    virtual bool IsRemote() const = 0;
    virtual const IOtaCatalog& GetOtaCatalog() const = 0;
};

struct IRemoteContentProvider {
    virtual ~IRemoteContentProvider() = default;

    /// Makes what was fetched last the `ContentData`.
    virtual void UpdateData() = 0;
    virtual const IContentCatalogModel& ContentData() const = 0;
};

}  // namespace Veskar::Core::RemoteSettingsService
