#pragma once
#include "platform/objects/component.h"

class ParticleSystem;

// Small components that drive the materials of effects and models. All change their own object's copy.

// Shows the pictures of a sheet one after the other, from the top left, row by row.
class AnimationUV : public Component {
public:
    int32_t uvAnimationTileX = 24, uvAnimationTileY = 1;  // in a row, rows
    float framesPerSecond = 10;
    bool loop = false, play = true;
    bool Hidewhenstopplaying = false;
    int32_t index = 0;

    void Started() override;
    void Frame() override;

private:
    double offsettime = 0;
};
class AnimationUV1 : public AnimationUV {};

// Lets a texture flow, by so much of itself in a second.
class test_uv : public Component {
public:
    float xspeed = 0, yspeed = 0;
    void Frame() override;
};

// Tells the material how long the particles have been playing.
class SetTimeToShader : public Component {
public:
    void Started() override;
    void Frame() override;

private:
    Ref<ParticleSystem> ps;
};

// Puts effects into another drawing order, with all below that have no such component of their own.
class ParticleRenderQueue : public Component {
public:
    int32_t renderQueue = 3015;
    bool isUpdateRenderQueue = false;  // once more, in the next frame
    bool isInfluenceChildren = true;

    void ChangeRenderQueue(int32_t queue);
    void CloseMe();
    void Frame() override;

private:
    int32_t lastRenderQueue = 0;
};
