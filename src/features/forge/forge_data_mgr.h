#pragma once
#include "framework/core/singletons.h"

// What the server's settings leave open of the forge.
class ForgeDataMgr : public SingleInstance<ForgeDataMgr> {
public:
    bool StarUpIsOpen() const { return starUpIsOpen; }
    bool EquipBaptizeIsOpen() const { return equipBaptizeIsOpen; }

protected:
    void OnInit() override;

private:
    bool starUpIsOpen = false, equipBaptizeIsOpen = false;
};
