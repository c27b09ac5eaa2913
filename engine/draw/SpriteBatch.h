#pragma once

#include "engine/base/Ref.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

#include <string>

class Texture;

/**
 * An ordered group. It takes any node; what merges is up to the renderer. Its program serves those below that
 * have none of their own, its texture the sprites that are empty.
 */
class SpriteBatch : public Node, public BlendProtocol
{
public:
    /** The capacity is a hint: groups grow. Null, with a log line, when the file can't be loaded. */
    static SpriteBatch* create(const std::string& file, int capacity = 0);
    static SpriteBatch* createWithTexture(Texture* texture, int capacity = 0);
    SpriteBatch();
    ~SpriteBatch() override;

    virtual bool initWithTexture(Texture* texture, int capacity);

    virtual void setTexture(Texture* texture);
    virtual Texture* getTexture() const { return m_texture; }
    /** Answered to those who ask: sprites draw with their own. */
    void setBlendFunc(BlendFunc blend) override { m_blend = blend; }
    BlendFunc getBlendFunc() const override { return m_blend; }

    void setShaderProgram(GLProgram* program) override;
    void visit() override;

private:
    Ref<Texture> m_texture;
    BlendFunc m_blend;
};

/** A batch for pictures of several sheets. */
class MultiTextureBatch : public SpriteBatch
{
public:
    static MultiTextureBatch* create(int capacity = 0);
};
