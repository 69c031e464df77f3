/*
 * Sends the forge's requests and applies the server's replies to the player's pieces. A request is
 * first noted as pending together with its piece; the reply's handler gets the piece from that
 * note or from an id in the reply, changes it, and only then raises the events that pages, reports
 * and other views follow, so listeners read the new values. Baptizing and recasting are passed on
 * as events alone and change no piece here.
 */
#include "features/forge/forge_data_mgr.h"
#include "features/forge/forge_events.h"
#include "features/forge/forge_list.h"
#include "features/forge/forge_requests.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"
#include "ui/ui_helper.h"
#include "units/main_character.h"
#include "units/player_mesh_control.h"

using namespace ProtoNetWorkMessage;

namespace {
// Most replies don't say which piece they are about.
struct LimitRequest {
    // Currency and cost are kept beside the piece because OnRaiseLimit reports the spending from
    // this note and not from the reply.
    int64_t piece = 0;
    Currency_Type money{};
    int32_t cost = 0;
    // Piece, currency and cost must all match, so the same piece with another currency is a
    // different request.
    bool operator==(const LimitRequest&) const = default;
};
// s_consolidated serves raising and taking back alike, as OnConsolidate handles both replies.
PendingRequests<int64_t> s_intensified, s_starred, s_reverted, s_consolidated, s_passedOn;
PendingRequests<LimitRequest> s_raised;

EquipMents& Worn() { return *Helpers::playerData().m_equips; }
// The server is told 2 for a worn piece and 1 for any other, as things stand when the request is
// sent.
int32_t PlaceOf(const Item& piece) { return Worn().WearEquipContains(piece.ID()) ? 2 : 1; }

// For requests that need only place and id under these field names; the others fill in their
// messages themselves.
template <class Request>
void Send(const Item& piece) {
    Request request;
    request.set_index(PlaceOf(piece));
    request.set_equip_id(piece.ID());
    MapServer::instance().Send(request);
}

std::vector<Properity> Copy(const google::protobuf::RepeatedPtrField<properity>& list) {
    std::vector<Properity> copy;
    for (const properity& each : list) copy.push_back({each.id(), each.value()});
    return copy;
}

// Null, with a line in the log, for an answer that nobody asked for and for a piece that has gone.
std::shared_ptr<Item> Answered(PendingRequests<int64_t>& requests) {
    // Handlers call this before they look at ret_code, so that a refusal settles the pending
    // request too.
    const std::optional<int64_t> id = requests.AnsweredAtLast();
    std::shared_ptr<Item> piece = id ? ForgeList::Find(*id) : nullptr;
    if (!piece) DebugHelper::LogError(DebugTypeEnum::MsgLog, "an answer of the forge about no piece");
    return piece;
}

// The weapon in the figure's hand glows as strongly as it is.
void HasChanged() {
    // Call this after the piece has changed, since the figure and the listeners read its new
    // values. Without a weapon or a figure only the glow is skipped; the bag and PlayerChanges are
    // told in any case.
    const std::shared_ptr<Item> weapon = Worn().GetEquipMentItem(EquipPart::Weapon);
    const MainCharacter* player = MainCharacter::instance();
    PlayerMeshControl* figure = player && player->m_control ? player->m_control->MeshController().Get() : nullptr;
    if (weapon && figure) figure->CheckWeaponStrong(weapon->iStrongLevel());
    Raise(UIEventEnum::MainPlayerBagList);
    PlayerChanges::Note();
}

void UpdateDots(std::initializer_list<XRedDotEnum> dots) { XRedDotMgr::instance().UpdateRedDot(dots); }

void Say(int32_t result, std::initializer_list<const char*> texts) {  // those of 1, 2, 3 …
    // Code 1 picks the first text. Success, which is 0, and codes past the list are silent: with
    // six texts, 6 gives the last and 7 nothing.
    if (result >= 1 && result <= std::ssize(texts)) Helpers::Say(std::string(texts.begin()[result - 1]));
}

// ---- The replies

void OnIntensify(const gs2c_equip_intensify& message) {
    const std::shared_ptr<Item> piece = Answered(s_intensified);
    // Only a limit that the reply really carries is taken over; an unset field would read as its
    // default and overwrite the piece's limit.
    if (piece && message.ret_code() == 1 && message.has_stars_limit())  // a failure may lower it
        piece->UpdateCurrentStarLimit(message.stars_limit());
    if (piece && message.ret_code() == 0) {
        piece->ChangeBaseStrongAttribute(Copy(message.base_strong()), message.strong_level());
        HasChanged();
        Raise(ForgeEvents::Strengthened, piece->ID());
    } else {
        // A failure comes here as well, perhaps with a limit just changed above, so the views are
        // told, but Strengthened isn't raised.
        PlayerChanges::Note();
    }
    Say(message.ret_code(),
        {"强化失败", "找不到装备", "强化等级已达上限", "货币不足", "增加概率物品数量超过上限", "物品不足"});
    UpdateDots({XRedDotEnum::EquipIntensify, XRedDotEnum::EquipSmrit});
}

void OnRaiseLimit(const gs2c_equip_stars_up& message) {
    constexpr int32_t kNoBoundGold = 5;
    const std::optional<LimitRequest> request = s_raised.AnsweredAtLast();
    // Codes 1 to 4 have a text. 5 lies past the list, so Say is silent and ShowNoBindGold answers
    // it.
    Say(message.ret_code(), {"金币不足", "已达上限", "找不到装备", "元宝不足"});
    if (message.ret_code() == kNoBoundGold) UIHelper::ShowNoBindGold();
    const std::shared_ptr<Item> piece = request ? ForgeList::Find(request->piece) : nullptr;
    // A refusal ends here, before the limit changes and before any spending is reported.
    if (message.ret_code() != 0 || !piece) return;
    piece->UpdateCurrentStarLimit(message.stars_limit());
    PlayerChanges::Note();
    UpdateDots({XRedDotEnum::EquipIntensify});
    const char* kWhatFor = "装备强化成功率";
    // Only these two currencies are reported. A limit raised for 20 of Shoe_Type raises
    // GoldPurchurse with 20; one paid with another currency raises neither event.
    if (request->money == Currency_Type::Shoe_Type) Raise(ReportEventEnum::GoldPurchurse, kWhatFor, 1, request->cost);
    if (request->money == Currency_Type::BindShoe_Type)
        Raise(ReportEventEnum::BindGoldPurchurse, kWhatFor, 1, request->cost);
}

void OnStar(const gs2c_equip_star& message) {
    // This reply names its piece, so the pending request is only settled and the piece is found by
    // the reply's id.
    s_starred.Answered();
    const std::shared_ptr<Item> piece = ForgeList::Find(message.equip_id());
    if (!piece) return DebugHelper::LogError(DebugTypeEnum::MsgLog, "升星出错,服务器返回的装备ID未找到");
    piece->SetEquipStart(message.star_id(), message.bind());
    HasChanged();
    Raise(ForgeEvents::Starred, piece->ID());
}

void OnRevert(const gs2c_equip_revert& message) {
    const std::shared_ptr<Item> piece = Answered(s_reverted);
    // Only code 1 has a text; other refusals end silently at the next check.
    if (message.ret_code() == 1) Helpers::Say("装备无法还原");
    if (message.ret_code() != 0 || !piece) return;
    // An empty list and level 0 clear what OnIntensify sets through the same call.
    piece->ChangeBaseStrongAttribute({}, 0);
    piece->RevertEquipment();
    HasChanged();
    Raise(ForgeEvents::Reverted, piece->ID());
    UpdateDots({XRedDotEnum::EquipIntensify, XRedDotEnum::EquipSmrit});
}

// Both replies have the fields ret_code and consolidate_level, so one body serves them, and the
// direction shows only in the level.
template <class Message>
void OnConsolidate(const Message& message) {
    const std::shared_ptr<Item> piece = Answered(s_consolidated);
    Helpers::IsRefused(message.ret_code(), {{1, 606805005}, {2, 606805006}, {3, 606805007}});
    if (message.ret_code() == 0 && piece) {
        // Compared before the change, since afterwards the levels are equal. From +2 to +3 is a
        // rise and raises Consolidated; from +3 to 0 is none, so taking back isn't celebrated.
        const bool hasRisen = piece->Consolidate() < message.consolidate_level();
        piece->ItemConsolidateChange(message.consolidate_level());
        HasChanged();
        if (hasRisen) Raise(ForgeEvents::Consolidated, piece->ID());
    }
    UpdateDots({XRedDotEnum::EquipConsolidate});
}

void OnPassOn(const gs2c_equip_smriti& message) {
    constexpr int32_t kDone = 304502008, kLastRefusal = 11, kFailed = 304503003;
    // The reply lists the changed pieces itself, so the pending id isn't needed to find them.
    s_passedOn.Answered();
    const int32_t result = message.ret_code();
    if (result == 0) {
        for (const smriti_change& change : message.change_infos()) {
            const std::shared_ptr<Item> piece = ForgeList::Find(change.equip_id());
            // A piece that has gone is skipped, and the rest of the list is still applied.
            if (!piece) continue;
            piece->SetBind(0);
            piece->ChangeBaseStrongAttribute(Copy(change.base_strong()), change.strong_level());
        }
        HasChanged();
        Raise(UIEventEnum::EquipSmritiEffect, true);
        UpdateDots({XRedDotEnum::EquipSmrit});
    }
    // The texts for 0 to 11 have consecutive ids: 0 gives 304502008, 11 gives 304502019. Code 12
    // has a text outside that row, and any other code, negative ones included, is shown as a bare
    // number.
    if (result >= 0 && result <= kLastRefusal) return Helpers::Say(kDone + result);
    if (result == kLastRefusal + 1) return Helpers::Say(kFailed);
    Helpers::Say(Format("m_ProtoObj.ret_code == {0}", result));
}

void OnMedal(const gs2c_medal_level_up& message) {
    // Any code but 0 ends with this event alone; no medal is touched.
    if (message.ret_code() != 0) return Raise(UIEventEnum::RemoveMedalOneKeyLvUpOn);
    // The reply's data id tells what the medal becomes, not which one it is. The worn medal is
    // taken first, otherwise the first in the bag; only with neither is the reply logged as an
    // error.
    const std::shared_ptr<Item> worn = Worn().GetEquipMentItem(EquipPart::Medal);
    const ItemList carried = Helpers::playerData().m_items->GetPackageTypeItem(ITEM_TYPE::HONOR_ITEM);
    if (!worn && carried.empty())
        return DebugHelper::LogError(DebugTypeEnum::MsgLog, "a medal has risen that isn't there");
    (worn ? worn : carried.front())->ChangeMedalAttribute(message.new_item_data_id());
    PlayerChanges::Note();
    // The place where the medal was found decides whether the equipment or the bag is redrawn; the
    // two medal events follow in both cases.
    if (worn)
        Raise(UIEventEnum::MainPlayerEquipChange, static_cast<int32_t>(EquipPart::Medal));
    else
        Raise(UIEventEnum::MainPlayerBagList);
    Raise(UIEventEnum::MedalReader);
    Raise(UIEventEnum::MedalLvUpRef);
}

// Takes the roll from either of two replies. While the setting is off, the roll is dropped without
// a word.
void OnBaptize(const google::protobuf::RepeatedPtrField<properity>& rolled, int64_t piece, int32_t bound) {
    if (ForgeDataMgr::EquipBaptizeIsOpen()) Raise(ForgeEvents::Baptized, Copy(rolled), piece, bound);
}

// The holes go to the listeners with the piece's id and position.
void OnRecast(const gs2c_equip_recast& message) {
    std::vector<RecastProp> holes;
    for (const recast_prop& each : message.props()) holes.push_back({each.id(), each.value()});
    Raise(UIEventEnum::EquipRecostResult, holes, message.equip_id(), message.pos());
}

// The two baptizing replies need lambdas because they name the rolled list differently, show_rand
// and rand; OnBaptize takes the bare fields.
const Processers kForge{
    {GameCode::cmd_gs2c_equip_intensify, OnIntensify},
    {GameCode::cmd_gs2c_equip_stars_up, OnRaiseLimit},
    {GameCode::cmd_gs2c_equip_star, OnStar},
    {GameCode::cmd_gs2c_equip_streng, [](const gs2c_equip_streng&) {}},
    {GameCode::cmd_gs2c_equip_xilian,
     [](const gs2c_equip_xilian& message) { OnBaptize(message.show_rand(), message.equip_id(), message.binded()); }},
    {GameCode::cmd_gs2c_equip_replace_prop,
     [](const gs2c_equip_replace_prop& message) { OnBaptize(message.rand(), message.equip_id(), message.binded()); }},
    {GameCode::cmd_gs2c_equip_recast, OnRecast},
    {GameCode::cmd_gs2c_equip_revert, OnRevert},
    {GameCode::cmd_gs2c_equip_smriti, OnPassOn},
    {GameCode::cmd_gs2c_equip_consolidate, OnConsolidate<gs2c_equip_consolidate>},
    {GameCode::cmd_gs2c_equip_consolidate_revert, OnConsolidate<gs2c_equip_consolidate_revert>},
    {GameCode::cmd_gs2c_medal_level_up, OnMedal},
};
}  // namespace

// ---- The requests

void ForgeRequests::Intensify(const Item& piece, int32_t charms) {
    // If AskOnce refuses, nothing is sent, so a second touch doesn't become a second attempt.
    if (!s_intensified.AskOnce(piece.ID())) return;
    c2gs_equip_intensify request;
    request.set_index(PlaceOf(piece));
    request.set_equip_id(piece.ID());
    request.set_rate_item_num(charms);
    MapServer::instance().Send(request);
}

void ForgeRequests::RaiseLimit(const Item& piece, Currency_Type money, int32_t cost) {
    // The message itself carries only place and id; currency and cost stay here for the report.
    if (s_raised.AskOnce({piece.ID(), money, cost})) Send<c2gs_equip_stars_up>(piece);
}

void ForgeRequests::AddStar(const Item& piece, bool usesBound) {
    // Here the place goes into pos and not into index, so the shared Send doesn't fit.
    if (!s_starred.AskOnce(piece.ID())) return;
    c2gs_equip_star request;
    request.set_equip_id(piece.ID());
    request.set_pos(PlaceOf(piece));
    request.set_bind(usesBound);
    MapServer::instance().Send(request);
}

void ForgeRequests::Revert(const Item& piece) {
    if (s_reverted.AskOnce(piece.ID())) Send<c2gs_equip_revert>(piece);
}
void ForgeRequests::Consolidate(const Item& piece) {
    if (s_consolidated.AskOnce(piece.ID())) Send<c2gs_equip_consolidate>(piece);
}
void ForgeRequests::RevertConsolidation(const Item& piece) {
    // Asked in the same list and under the same id as Consolidate, so a pending raise of a piece
    // also holds back taking it back.
    if (s_consolidated.AskOnce(piece.ID())) Send<c2gs_equip_consolidate_revert>(piece);
}

void ForgeRequests::PassOn(const Item& from, const Item& to) {
    // Only the giving piece is noted, so while it is pending, another receiver for the same giver
    // counts as the same request.
    if (!s_passedOn.AskOnce(from.ID())) return;
    c2gs_equip_smriti request;
    request.set_src_index(PlaceOf(from));
    request.set_src_equip_id(from.ID());
    request.set_dest_index(PlaceOf(to));
    request.set_dest_equip_id(to.ID());
    MapServer::instance().Send(request);
}
