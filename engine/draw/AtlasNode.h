#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

#include <string>

class Texture;

/** Quads of one texture that are written directly, in the node's own space. */
class AtlasNode : public Node, public BlendProtocol
{
public:
    /** Tiles of that size in pixels, counted from the top left; room for `count` quads, which grows. */
    static AtlasNode* create(const std::string& file, int tileWidth, int tileHeight, int count);
    static AtlasNode* createWithTexture(Texture* texture, int tileWidth, int tileHeight, int count);
    ~AtlasNode() override;

    virtual bool initWithTexture(Texture* texture, int tileWidth, int tileHeight, int count);

    virtual void setTexture(Texture* texture);
    virtual Texture* getTexture() const { return m_texture; }

    /** Writes one quad; those up to it are drawn. Vertices bring their own colour. */
    virtual void updateQuad(const Quad& quad, int index);
    /** To be changed in place; call `quadsChanged` afterwards. */
    std::vector<Quad>& getQuads() { return m_quads; }
    void quadsChanged() { markChanged(); }
    /** How many are drawn, from the first. */
    virtual void setQuadsToDraw(int count);

    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    void draw() override;

private:
    Ref<Texture> m_texture;
    std::vector<Quad> m_quads;
    int m_shown = 0;
    int m_tileWidth = 0;
    int m_tileHeight = 0;
    BlendFunc m_blend;
};
