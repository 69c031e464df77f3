#pragma once
#include "framework/core/singletons.h"

enum class CitadelType : int32_t { LungHegemony = 1, Citadel };

// The castellans whom players pay their respects to.
class CitadelWorshipDataMgr : public SingleInstance<CitadelWorshipDataMgr> {
public:
    void ReqCitadelOpen() const;

    CitadelType CurCitadelType = CitadelType::Citadel;
};
