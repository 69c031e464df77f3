#pragma once

// What the server's settings leave open of the forge.
class ForgeDataMgr {
public:
    static bool StarUpIsOpen();
    static bool EquipBaptizeIsOpen();
};
