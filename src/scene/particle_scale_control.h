#pragma once
#include "platform/objects/component.h"

class ParticleSystem;

// Makes the particles below its object larger and faster, or smaller and slower, than they were made.
class ParticleScaleControl : public Component {
public:
    void Created() override;
    void SetSize(float scale);
    void Reset() { SetSize(1); }
    void Clear();  // all play from their start

private:
    struct Original {
        Ref<ParticleSystem> particles;
        float size, speed;
    };
    std::vector<Original> m_particle;
};
