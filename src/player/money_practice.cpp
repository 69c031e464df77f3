/*
 * Plays the server's part in money for practice roles. Kinds enter themselves into a list with
 * their starting amounts and a way to tell the client; a role's purse fills from it as MoneyOf is
 * first asked for each kind. GiveCoins and Pay change the purse and report the new amount, the
 * welcome reports all kinds, and ListMoney puts the built-in ones into the player's properties.
 */
#include "player/money_practice.h"

#include "config/codes.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "features/guild/guild_practice.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
using C = Currency_Type;

std::vector<const PracticeMoney*>& Kinds() {
    // Never freed and made on demand, so kinds from other files can enter during static
    // initialization.
    static auto* kinds = new std::vector<const PracticeMoney*>;
    return *kinds;
}
const PracticeMoney* Find(int32_t kind) {
    const auto found = std::ranges::find(Kinds(), kind, &PracticeMoney::kind);
    return found == Kinds().end() ? nullptr : *found;
}

// By code. A kind that is absent has not been asked for yet, which is not the same as 0.
struct PracticePurse {
    std::map<int32_t, int64_t> owned;
};

template <C kKind>
void TellAsMoney(PracticeLink& link, int64_t owned) {
    gs2c_money_changed message;
    message.set_money_type(static_cast<int32_t>(kKind));
    // The amount is cut to what 32 bits hold, 2147483647 at most; the purse keeps the full one.
    message.set_money_value(static_cast<int32_t>(std::min<int64_t>(owned, std::numeric_limits<int32_t>::max())));
    link.Send(message);
}
template <Property_Type kProperty>
void TellAsProperty(PracticeLink& link, int64_t owned) {
    gs2c_player_single_property message;
    message.set_type(static_cast<int32_t>(kProperty));
    message.set_value(owned);
    link.Send(message);
}

// The numbers are what a new and a rich role start with: 50 bound coins for one, 12,345,678 for
// the other.
const PracticeMoney kKinds[] = {
    {C::Gold_Type, 0, 0, &TellAsMoney<C::Gold_Type>},
    {C::Shoe_Type, 0, 8'888'888, &TellAsMoney<C::Shoe_Type>},
    {C::BindGold_Type, 50, 12'345'678, &TellAsMoney<C::BindGold_Type>},
    {C::BindShoe_Type, 0, 99'999, &TellAsMoney<C::BindShoe_Type>},
    {C::League_Devote, 0, 1280, &TellAsMoney<C::League_Devote>},
    {C::Credit, 0, 5200, &TellAsProperty<Property_Type::Credit>},
    {C::League_EquipDevote, 0, 0, &TellAsMoney<C::League_EquipDevote>},
    {C::BloodJade, 0, 36'000, &TellAsMoney<C::BloodJade>},
    {C::Aegis, 0, 28'000, &TellAsMoney<C::Aegis>},
    {C::Office, 0, 15'000, &TellAsMoney<C::Office>},
    {C::DragonSpirit, 0, 9000, &TellAsMoney<C::DragonSpirit>},
    {C::Honour, 0, 2000, &TellAsProperty<Property_Type::Honor>},
    {C::NormalEssence, 0, 6400, &TellAsProperty<Property_Type::NormalEssence>},
    {C::SuperiorEssence, 0, 800, &TellAsProperty<Property_Type::SuperiorEssence>},
};

const PracticeWelcome kPurse{1,
                             [](PracticeLink& link) {
                                 for (const PracticeMoney* kind : Kinds()) TellMoney(link, Code(kind->kind));
                             },
                             true};
}  // namespace

PracticeMoney::PracticeMoney(Code kind, int64_t ofNew, int64_t ofRich, Tell tell)
    : kind(kind.value), ofNew(ofNew), ofRich(ofRich), tell(tell) {
    Kinds().push_back(this);
}

// Whether the role is rich matters only at the first call for a kind; afterwards the stored amount
// counts. The reference stays valid while other kinds are added, since a map doesn't move its
// entries, and Pay relies on that. An unknown kind throws.
int64_t& MoneyOf(PracticeRole& role, Code kind) {
    const PracticeMoney* found = Find(kind.value);
    if (!found) throw std::invalid_argument(Format("no money of kind {0}", kind.value));
    return role.Of<PracticePurse>()
        .owned.try_emplace(kind.value, role.isRich ? found->ofRich : found->ofNew)
        .first->second;
}

void TellMoney(PracticeLink& link, Code kind) {
    const int64_t owned = MoneyOf(*link.role, kind);
    // Find can't fail here: MoneyOf would have thrown before.
    Find(kind.value)->tell(link, owned);
}
void GiveCoins(PracticeLink& link, int64_t amount, Code kind) {
    MoneyOf(*link.role, kind) += amount;
    // Devotion gained also raises the role's total in the guild; Pay doesn't lower that total.
    if (kind.value == static_cast<int32_t>(C::League_Devote))
        GuildOf(*link.role).totalDevote += static_cast<int32_t>(amount);
    TellMoney(link, kind);
}
void GiveCoins(PracticeLink& link, int64_t amount) { GiveCoins(link, amount, C::BindGold_Type); }

// Takes all or nothing. To pay 100 in plain coins with 30 at hand, 70 come from the bound ones and
// 30 from here; with fewer than 70 bound coins it returns false and the purse is unchanged.
bool Pay(PracticeLink& link, Code kind, int64_t amount) {
    // Nothing to pay succeeds even for an unknown kind, and sends no message.
    if (amount == 0) return true;
    if (!Find(kind.value) || amount < 0) return false;
    const bool takesBound = kind.value == static_cast<int32_t>(C::Gold_Type);  // for what plain coins don't cover
    int64_t& owned = MoneyOf(*link.role, kind);
    const int64_t rest = std::max<int64_t>(amount - owned, 0);
    // The bound coins go first, since only their payment can still fail; the plain ones are
    // touched afterwards.
    if (rest > 0 && !(takesBound && Pay(link, C::BindGold_Type, rest))) return false;
    // Bound coins paid for everything, and the inner call has told the client already.
    if (amount == rest) return true;
    owned -= amount - rest;
    TellMoney(link, kind);
    // Only plain coins can leave a rest, so here the whole amount was paid in this kind.
    if (kind.value == static_cast<int32_t>(C::Shoe_Type))
        CountGoal(link, PracticeGoalId::Spending, static_cast<int32_t>(amount));
    return true;
}

// Plain and bound coins go out separately, without the sum a price in Gold_Type may draw on.
// Asking for a kind also gives the role its starting amount.
void ListMoney(PracticeRole& role, gs2c_player_property& property) {
    const auto owned = [&role](C kind) { return MoneyOf(role, kind); };
    property.set_coin(static_cast<int32_t>(owned(C::Gold_Type)));
    property.set_gold(static_cast<int32_t>(owned(C::Shoe_Type)));
    property.set_bind_coin(static_cast<int32_t>(owned(C::BindGold_Type)));
    property.set_bind_gold(static_cast<int32_t>(owned(C::BindShoe_Type)));
    property.set_league_devote(static_cast<int32_t>(owned(C::League_Devote)));
    property.set_donate(static_cast<int32_t>(owned(C::League_EquipDevote)));
    property.set_credit(owned(C::Credit));
    property.set_blood_jade(owned(C::BloodJade));
    property.set_aegis(owned(C::Aegis));
    property.set_office(owned(C::Office));
    property.set_dragon_spirit(owned(C::DragonSpirit));
    property.set_honor(static_cast<int32_t>(owned(C::Honour)));
    property.set_normalessence(owned(C::NormalEssence));
    property.set_superioressence(owned(C::SuperiorEssence));
}
