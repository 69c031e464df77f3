#include "scene/particle_scale_control.h"

#include "platform/objects/scene_object.h"
#include "platform/objects/script.h"
#include "platform/world/particles.h"

SCRIPT(ParticleScaleControl, (), ())

void ParticleScaleControl::Created() {
    for (ParticleSystem* each : Object().AllBelow<ParticleSystem>(false)) {
        m_particle.push_back({each, each->startSize, each->startSpeed});
    }
}

void ParticleScaleControl::SetSize(float scale) {
    for (const Original& each : m_particle) {
        each.particles->startSize = each.size * scale;
        each.particles->startSpeed = each.speed * scale;
    }
}

void ParticleScaleControl::Clear() {
    for (const Original& each : m_particle) {
        each.particles->Stop();
        each.particles->Play();
    }
}
