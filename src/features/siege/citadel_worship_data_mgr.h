#pragma once
#include "features/siege/castellan.h"
#include "framework/core/singletons.h"

enum class CitadelType : int32_t { LungHegemony = 1, Citadel };
enum class CitadelWorshipType : int32_t { CoinWorship = 1, GoldWorship };

// What the player has done in one way, and the row of the next time.
struct CitadelWorshipInfo {
    int32_t times = 0, id = 0;
};

// The castellans whom players pay their respects to.
class CitadelWorshipDataMgr : public SingleInstance<CitadelWorshipDataMgr> {
public:
    void ReqCitadelOpen(bool opens = true) const;  // the window, once the answer is there
    void ReqWorship(CitadelWorshipType type) const;
    static constexpr int32_t GetWorshipAllTimes() { return 1; }  // a day, in each way

    CitadelType CurCitadelType = CitadelType::Citadel;
    int64_t WorshipHeroId = 0;  // 0 for none
    HostInfo CurCastellanInfos;
    std::map<CitadelWorshipType, CitadelWorshipInfo> MyCitadelWorship;
};
