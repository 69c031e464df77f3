#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

struct XianQiaoDef;
struct XiaoQiao_TargetDef;
namespace ProtoNetWorkMessage {
class gs2c_jingpo_info;
}

// The apertures of the body, each with room for a gem of its own kind of items.
class GemStoneManager : public SingleInstance<GemStoneManager> {
public:
    struct GemStoneInfo {
        int32_t mindex = 0;                 // from 1
        std::shared_ptr<Item> mItem;        // null: empty
        const XianQiaoDef* mDef = nullptr;  // of an empty one what its first gem would give

        bool IsOpen() const;
    };
    const std::vector<GemStoneInfo>& Slots() const { return m_slots; }
    const GemStoneInfo* GetInfoByIndex(int32_t index) const;
    static const XianQiaoDef* GetNextDef(const GemStoneInfo& info);
    const XianQiaoDef* DefWith(const GemStoneInfo& info, const Item& gem) const;  // what that gem would give there

    static ItemList Gems();  // of the bag, the best first
    static int32_t LevelOf(const Item& gem) { return gem.Param3(); }
    static bool CanCompose(const Item& gem) { return gem.Param1() > 0 && gem.number() >= gem.Param1(); }

    struct Targets {
        const XiaoQiao_TargetDef *now = nullptr, *next = nullptr;
        int32_t fight = 0, reached = 0;  // of all; how many slots the next one counts already
    };
    Targets GetActivationXianQiaoTargetDef() const;

    bool CanInlay(const GemStoneInfo& info) const;  // an empty one, or a better gem
    static bool HasComposable();

    void RequestGemStoneInfo();
    void Inlay(int32_t slot, const Item& gem);
    void TakeOff(int32_t slot);
    enum class Compose : int32_t { Stack = 1, Kind, All };
    void RequestGemStoneCompose(Compose how, std::vector<int32_t> bagSlots);
    void ReceiveGemStoneInfo(const ProtoNetWorkMessage::gs2c_jingpo_info& message);

private:
    void Ask(int32_t action, int32_t slot, int32_t bagSlot);

    std::vector<GemStoneInfo> m_slots;
};
