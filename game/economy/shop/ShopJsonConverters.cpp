// How the remote settings choose the class of a section, a payment method or a payout: by its "Type", matched exactly.

#include "engine/base/Errors.h"
#include "engine/json/Json.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/shop/ShopData.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

/// Each of the `Kinds` tells its own "Type" when it is new.
template <class Converter, class Base, class... Kinds>
struct ConverterByType {
    using Entry = std::shared_ptr<Base>;
    using List = std::vector<Entry>;

    // Registers two converters, one for a single entry and one for a list. A single entry that
    // can't be read stays null, whereas a list drops it.
    static void AddTo(JsonSettings& settings) {
        settings.Converters.push_back(JsonConverter::For<Entry>(ReadJson, WriteJson));
        settings.Converters.push_back(JsonConverter::For<List>(ReadList));
    }

    static void ReadJson(JsonReader& reader, Entry& entry) {
        // Cleared first, so that a JSON null or an unknown "Type" leaves null and not an earlier
        // value.
        entry = nullptr;
        if (reader.Token() == JsonToken::Null) return;

        const auto type = reader.FindMember("Type");
        // Tries the `Kinds` in the order given and stops at the first that matches. For a payout
        // of "Currency", the gear model is made and refused, the currency model is filled, and the
        // random one is never made. A missing "Type" ends at the warning, like an unknown one.
        if (type && (TryReadAs<Kinds>(reader, type->Text(), entry) || ...)) return;
        Framework::Logging::LogUtils::WarningLog(Format("{0} failed to convert objectType", Converter::Name));
    }

    static void ReadList(JsonReader& reader, List& list) {
        list.clear();
        if (reader.Token() == JsonToken::Null) return;

        // Each element gets a null slot that `ReadJson` fills. Of three entries with an unknown
        // one in the middle, two remain, and the last moves up to index 1. A JSON null is dropped
        // as well, but without a warning.
        reader.ForEachElement([&] { ReadJson(reader, list.emplace_back()); });
        std::erase(list, nullptr);
    }

    // There only because `For<Entry>` is given a writer along with the reader.
    static void WriteJson(JsonWriter&, const Entry&) { throw NotImplementedError(); }

    // A new model is made just to ask for its `Type`, so each kind needs a default constructor
    // that sets it. `entry` is assigned after the read and therefore stays null if the read
    // throws.
    template <class Kind>
    static bool TryReadAs(JsonReader& reader, std::string_view type, Entry& entry) {
        const auto model = std::make_shared<Kind>();
        if (model->Type != type) return false;

        reader.ReadInto(*model);
        entry = model;
        return true;
    }
};

struct ShopUnlockMethodJsonConverter
    : ConverterByType<ShopUnlockMethodJsonConverter, IOfferPaymentMethodModel, FreePaymentMethodModel,
                      AdWatchPaymentMethodModel, CurrencySpendPaymentMethodModel> {
    static constexpr const char* Name = "ShopUnlockMethodJsonConverter";
};

struct PayoutJsonConverter
    : ConverterByType<PayoutJsonConverter, IPayoutModel, GearPayoutModel, CurrencyPayoutModel, RandomGearPayoutModel> {
    static constexpr const char* Name = "PayoutJsonConverter";
};

struct ShopSectionJsonConverter : ConverterByType<ShopSectionJsonConverter, IShopSectionModel, PackSectionModel,
                                                  GearChestSectionModel, CurrencySectionModel> {
    static constexpr const char* Name = "ShopSectionJsonConverter";
};

}  // namespace

// All three are needed for one read, because sections hold offers, and those hold payment methods
// and payouts.
JsonSettings ShopSettingsDataModel::GetSerializationSettings() const {
    JsonSettings settings;
    ShopUnlockMethodJsonConverter::AddTo(settings);
    PayoutJsonConverter::AddTo(settings);
    ShopSectionJsonConverter::AddTo(settings);
    return settings;
}

}  // namespace Veskar::Mirel::Game::Shop
