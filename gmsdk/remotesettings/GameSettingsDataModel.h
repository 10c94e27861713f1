#pragma once

// A settings model is a record that the makers can change without a new build. To add one:
//
//     struct ChestSettingsDataModel : SettingsModel<ChestSettingsDataModel> {
//         static constexpr const char* Key = "corvale.chest-settings-model.v1";
//
//         int Price = 50;
//         ORVANE_MEMBERS(ChestSettingsDataModel, (GameSettingsDataModel), Price)
//     };
//
// Then name it in the application's `SettingsTypesOf<...>()`, and give it its built-in values in
// "Settings/GameSettings", under its full name:
//
//     "Veskar.Mirel.Game.ChestSettingsDataModel":
//         { "TypeAndVersion": "corvale.chest-settings-model.v1", "Priority": 0, "Price": 60 }
//
// A remote model of a higher priority replaces that one whole: what it leaves out has the default of the class.

#include <memory>
#include <string>

#include "engine/reflect/Members.h"

namespace Orvane {
struct JsonSettings;
}

namespace Veskar::Core::RemoteSettingsService {

struct GameSettingsDataModel {
    enum class Source { None, Embedded, Remote };
    ORVANE_NESTED_ENUM(Source, None, Embedded, Remote)

    static constexpr const char* InvalidValue = "INVALID_VALUE";

    virtual ~GameSettingsDataModel() = default;

    /// Puts the derived model's own members back to their defaults.
    virtual void OnReset() = 0;
    /// The key by which a remote entry names this class.
    virtual std::string GetTargetTypeAndVersion() const = 0;
    /// Shares nothing with the original.
    virtual std::unique_ptr<GameSettingsDataModel> Clone() const = 0;
    /// What it throws refuses the model.
    virtual void OnPostDeserialisation() {}
    /// How a remote payload is read. Built-in values are read with the defaults.
    virtual JsonSettings GetSerializationSettings() const;

    void ResetValues();
    void Reset();
    bool IsValid() const { return TypeAndVersion == GetTargetTypeAndVersion() && Priority >= 0; }

    std::string TypeAndVersion = InvalidValue;  // the key that this instance claims
    float Priority = -1;                        // the higher one wins
    Source DataSource = Source::None;
    std::string AnalyticsId;
    ORVANE_MEMBERS(GameSettingsDataModel, (), TypeAndVersion, Priority, DataSource)
};

/// Gives a model its three duties from its `Key`, its member defaults and its copy constructor. One that owns through
/// pointers writes its own copying. `Base` is for members that several models have in common.
template <class Model, class Base = GameSettingsDataModel>
struct SettingsModel : Base {
    void OnReset() override {
        Model fresh;
        static_cast<GameSettingsDataModel&>(fresh) = *this;
        static_cast<Model&>(*this) = std::move(fresh);
    }
    std::string GetTargetTypeAndVersion() const override { return Model::Key; }
    std::unique_ptr<GameSettingsDataModel> Clone() const override {
        return std::make_unique<Model>(static_cast<const Model&>(*this));
    }
};

}  // namespace Veskar::Core::RemoteSettingsService
