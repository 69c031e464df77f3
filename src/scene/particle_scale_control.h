#pragma once
#include "platform/objects/component.h"

class ParticleSystem;

// Lets a panel grow and shrink the particles below it.
class ParticleScaleControl : public Component {
public:
    void SetSize(float scale);
    void Reset() { SetSize(1); }
    void Clear();  // all play from the start

    void Created() override;

private:
    struct Entry {
        Ref<ParticleSystem> particles;
        float size, speed;
    };
    std::vector<Entry> m_particle;
};
