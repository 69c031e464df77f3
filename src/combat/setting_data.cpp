#include "combat/setting_data.h"

void SettingData::Set(int32_t variantIndex, int32_t value) {
    switch (variantIndex) {
        case 1: QuickKeyOne = value; break;
        case 2: QuickKeyTwo = value; break;
        case 10: DrinkSpId = value; break;
        case 11: SpLine = value; break;
        case 18: DrinkHpId = value; break;
        case 19: HpLine = value; break;
        case 20: DrinkMpId = value; break;
        case 21: MpLine = value; break;
        default: break;
    }
}
