#pragma once

#include "engine/particle/ParticleBatchNode.h"
#include "engine/particle/ParticleSystem.h"

#include <string>

class SpriteFrame;

/** Particles whose picture is a frame of the particle sheets, so that many effects are drawn together. */
class SelfParticle : public ParticleSystem
{
public:
    /** To be called before the initialisation: no picture file is loaded. */
    void setInit() { setLoadsTexture(false); }
    void initTextureBySpriteFrame(SpriteFrame* frame);
};

/** Makes sparkles, fire, rain and the like from the files in "particle/". */
class ParticleController
{
public:
    /** Loads the particle sheets, once. Before that, most of the functions below give null. */
    static void initParticle();

    /**
     * `maxParticles` above 0 replaces the file's number; the dictionary replaces the file. Null when there is
     * no such file.
     */
    static SelfParticle* createParticle(const std::string& name, const Point& position = {},
                                        int maxParticles = 0, ValueDict* dictionary = nullptr);
    /** `path` names the file, in whatever folder, without its extension. */
    static SelfParticle* createParticleForLua(const std::string& path);
    /** Holds systems made by `createParticle`; the argument has no effect. */
    static ParticleBatchNode* createParticleBatch(ParticleSystem* particle = nullptr);
    /** A short effect with a picture of its own; needs no `initParticle`. */
    static ParticleSystem* createFightingParticle(const std::string& name, float duration,
                                                  const Point& position, bool autoRemove);
    /** The files are read anew. */
    static void purgeCache();

private:
    static bool s_ready;
};
