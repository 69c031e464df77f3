/*
 * Remembers the start size and speed of the particle systems below the object when it is created,
 * and scales from those values afterwards.
 */
#include "scene/particle_scale_control.h"

#include "platform/objects/scene_object.h"
#include "platform/world/particles.h"

SCRIPT(ParticleScaleControl, (), (Clear, Reset))

void ParticleScaleControl::Created() {
    // Systems added below later are not in the list, so neither SetSize nor Clear touches them.
    for (ParticleSystem* each : Object().AllBelow<ParticleSystem>(false)) {
        m_particle.push_back({each, each->startSize, each->startSpeed});
    }
}

void ParticleScaleControl::SetSize(float scale) {
    for (const Entry& entry : m_particle) {
        if (!entry.particles) continue;
        // Scales don't pile up: with a size of 3, SetSize(2) gives 6 and a following SetSize(0.5)
        // gives 1.5.
        entry.particles->startSize = entry.size * scale;
        entry.particles->startSpeed = entry.speed * scale;
    }
}

void ParticleScaleControl::Clear() {
    for (const Entry& entry : m_particle) {
        if (!entry.particles) continue;
        entry.particles->Stop();
        entry.particles->Play();
    }
}
