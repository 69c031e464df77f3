#pragma once

// Making equipment from materials.
class EquipComposeManager {
public:
    static void OpenEquipCompose();  // the window, alone on the screen
};
