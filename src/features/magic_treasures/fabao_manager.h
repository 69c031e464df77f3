#pragma once
#include "features/magic_treasures/fabao_item.h"
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_get_fabao_info;
class gs2c_sync_fabao_event;
}  // namespace ProtoNetWorkMessage
struct FaBao_targetDef;

// The player's magic treasures: one worn in each of four places, the others in his bag. The server decides everything;
// its answers are told to the panels.
class FaBaoManager : public SingleInstance<FaBaoManager> {
public:
    using Treasure = std::shared_ptr<FaBaoItem>;

    FaBaoManager();

    const std::map<FaBaoType, Treasure>& GetWearFaBaoDic() const { return mFaBaoWearDic; }
    Treasure GetWearFaBaoByType(FaBaoType type) const;  // null for an empty place
    FaBaoList GetFaBaoBagList() const;                  // by the bag's order
    Treasure GetBagPackagePosFaBao(int32_t packagePos) const;
    Treasure Find(int64_t id) const;                                       // worn, or in the bag
    const FaBaoList& GetFaBaoPreviewList() const { return mPreviewList; }  // all that the game has, at their best
    Treasure FirstOf(FaBaoType type) const;                                // of them; null for none
    // The materials for a new one; null where none is made.
    const StepCost* GetFaBaoComposeNeedItemWithType(FaBaoType type) const;

    // What wearing so many of a certain level adds to all.
    struct Target {
        const FaBao_targetDef *reached = nullptr, *next = nullptr;
        int32_t nextCount = 0;  // that are good enough for the next one
        int32_t fight = 0;      // of all worn ones, with what was reached
    };
    Target GetActivationFaBaoTargetDef() const;
    // Its values line by line, names and values in these colours.
    static std::vector<std::string> GetFaBaoTargetAttByDef(const FaBao_targetDef& def, std::string_view color0,
                                                           std::string_view color1);

    static bool IsPlaceOpen(FaBaoType type);  // some are worn from higher levels on
    static std::string GetFaBaoTypeName(FaBaoType type);
    static std::string GetFaBaoName(const std::string& name, Item_Quality quality);  // with its rank, in its colour
    static std::string GetColorFormatByQuality(int32_t quality);                     // how such a text begins

    // Requests. Pages see to costs and limits before.
    void RequestGetFaBaoInfo();
    static void RequestFaBaoCompose(FaBaoType type, const std::vector<int32_t>& posList);
    static void RequestFaBaoUpGrade(int32_t type, const FaBaoItem& fabao);  // 1: by a level, 2: as far as it goes
    static void RequestFaBaoAdvanced(const FaBaoItem& fabao);
    static void RequestFaBaoWear(const FaBaoItem& fabao);
    static void RequestFaBaoDown(FaBaoType type);
    static void RequestFaBaoRecovery(const FaBaoItem& fabao);

    void ReceiveFaBaoInfo(const ProtoNetWorkMessage::gs2c_get_fabao_info& message);
    void ReceiveFaBaoWearEvent(const ProtoNetWorkMessage::gs2c_sync_fabao_event& message);
    static void LookAtDots();

private:
    void PutOn(FaBaoType place, int32_t packagePos);
    void TakeOff(FaBaoType place, int32_t packagePos);

    std::map<FaBaoType, Treasure> mFaBaoWearDic;
    std::map<FaBaoType, StepCost> mComposeDic;
    FaBaoList mPreviewList;
};
