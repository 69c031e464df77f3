#pragma once
#include <cstdint>

// Entries of the interface that the server can switch off for everybody.
enum class SystemSwitch : int32_t {
    ShouChong = 101,
    MeiRiChongZhi,
    XiaZaiYouLi,
    FuLiDaTing,
    TeHuiLiBao,
    SocialGuanZhu,
    DengLuGongGao,
    ShaChengZhengBa,
    LongChengZhengBa,
    Ads,
    MeiRiQianDao = 1041,
    QiRiLiBao,
    ZaiXianLingJiang,
    QiFu,
    JingCaiDuiHuan,
    LiBaoDuiHuan,
    DanCiChongZhi = 1051,
    MeiRiLeiJiChongZhi,
    MeiRiXiaoHao,
    LeiJiChongZhi,
    LeiJiXiaoHao,
    KaiFuTeHui
};

// Their state as the server told last; it outlives a log-out. All but the advertisements start switched on.
namespace SystemControlManager {
bool IsOpen(SystemSwitch entry);
void Set(int32_t id, int32_t state);  // 0 off; an unknown id is logged
}  // namespace SystemControlManager
