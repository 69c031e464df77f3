/*
 * Drives the materials and the drawing order of scene objects frame by frame. The texture
 * components work out their state from the running clock instead of adding up steps, and write it
 * to the renderer's own material under "_MainTex", with the scale in x and y and the offset in z
 * and w. ParticleRenderQueue walks the tree below its object only when its number changes or a
 * repeat is asked for.
 */
#include "scene/material_motion.h"

#include "platform/objects/clock.h"
#include "platform/world/mesh.h"
#include "platform/world/particles.h"
#include "scene/scene_color.h"

SCRIPT(AnimationUV, (uvAnimationTileX, uvAnimationTileY, framesPerSecond, loop, play, Hidewhenstopplaying), ())
SCRIPT(AnimationUV1, (), ())
SCRIPT(test_uv, (xspeed, yspeed), ())
SCRIPT(SetTimeToShader, (), ())
SCRIPT(ParticleRenderQueue, (renderQueue, isInfluenceChildren), (CloseMe))
SCRIPT(SceneColorInstance, (m_color), ())

void AnimationUV::Started() { offsettime = Clock::Time(); }

void AnimationUV::Frame() {
    const int32_t columns = std::max(uvAnimationTileX, 1), rows = std::max(uvAnimationTileY, 1), all = columns * rows;
    // Counted from the start time, so slow frames skip pictures but don't slow the sheet down.
    index = static_cast<int32_t>((Clock::Time() - offsettime) * static_cast<double>(framesPerSecond));
    auto& renderer = Need(Object().Get<Renderer>());
    if (play) {
        index %= all;
        const Vector2 size{1 / static_cast<float>(columns), 1 / static_cast<float>(rows)};
        const auto column = static_cast<float>(index % columns), row = static_cast<float>(index / columns);
        // Rows are counted from the top while the offset grows from the bottom, hence the
        // subtraction from 1. On a sheet of 4 by 2, index 5 is column 1, row 1, which gives the
        // offset 0.25 and 1 - 0.5 - 0.5 = 0.
        renderer.OwnMaterial()->textureScale["_MainTex"] = {size.x, size.y, column * size.x, 1 - size.y - row * size.y};
    }
    // While playing, index is already wrapped here, so without loop the sheet ends as soon as its
    // last picture is set.
    if (loop || !play || index < all - 1) return;
    play = false;
    if (Hidewhenstopplaying) renderer.SetEnabled(false);
}

void test_uv::Frame() {
    const auto time = static_cast<float>(Clock::Time());
    auto& scales = Need(Object().Get<Renderer>()).OwnMaterial()->textureScale;
    // An existing entry keeps its tiling in x and y; a missing one starts at 1 by 1. Only the
    // offset is overwritten.
    Vector4& scale = scales.try_emplace("_MainTex", Vector4{1, 1, 0, 0}).first->second;
    scale.z = time * xspeed;
    scale.w = time * yspeed;
}

void SetTimeToShader::Started() { ps = Object().Get<ParticleSystem>(); }
void SetTimeToShader::Frame() {
    if (ps && !ps->IsStopped()) ps->OwnMaterial()->values["_particleTime"] = ps->Time();
}

void ParticleRenderQueue::Frame() {
    // lastRenderQueue starts at 0, so any other number, such as the default 3015, is applied in
    // the first frame.
    if (renderQueue == lastRenderQueue && !isUpdateRenderQueue) return;
    lastRenderQueue = renderQueue;
    isUpdateRenderQueue = false;
    ChangeRenderQueue(renderQueue);
}

void ParticleRenderQueue::ChangeRenderQueue(int32_t queue) {
    if (!isInfluenceChildren) return;
    const std::function<void(SceneObject&)> change = [&](SceneObject& object) {
        // An inactive object is left out with its whole branch. If it wakes later,
        // isUpdateRenderQueue has to be set for this walk to reach it.
        if (!object.IsActive()) return;
        const auto* own = object.Get<ParticleRenderQueue>();
        // An enabled component of its own shields only that object's renderer; the walk still goes
        // on to its children.
        if (&object == &Object() || !own || !own->IsEnabled()) {
            auto* renderer = object.Get<Renderer>();
            const auto* model = dynamic_cast<MeshRenderer*>(renderer);
            // A mesh renderer counts the parts of its mesh, or none without a mesh; any other
            // renderer counts as one part.
            const std::size_t parts = !renderer ? 0 : !model ? 1 : model->mesh ? model->mesh->parts.size() : 0;
            for (std::size_t part = 0; part < parts; ++part) {
                // Solid things stay among their like: they hide what lies behind them.
                if (model && model->mesh->parts[part].surface != Surface::Blend) continue;
                renderer->OwnMaterial(part)->queue = queue;
            }
        }
        for (SceneObject* child : object.Children()) change(*child);
    };
    change(Object());
}

void ParticleRenderQueue::CloseMe() { Object().SetActive(false); }
