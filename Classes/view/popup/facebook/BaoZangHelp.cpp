// The help that the gold mine lays over itself: a window and a bubble for each part that it explains.

#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/control/Button.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/facebook/BaoZangView.h"

namespace
{
// Marks the fiery frame on the help button, so that the next tap can find it and take it off.
constexpr int frameTag = 999;

// One explained part: the bubble's text, its arrow and place, the rectangle that the fire runs
// round, and the rectangle left clear in the dark cover. The last two are separate because they
// can differ, as for the first part of the logged-in help.
struct Explained
{
    const char* textId;
    bool arrowUp;
    Point arrow;
    Point bubble;
    Rect frame;
    Rect window;
};

std::vector<Explained> partsOf(bool isLoginShown, float height)
{
    // Counted from the top edge, so this part follows the height: at 850 the bubble is at 600 and
    // its fire starts at 720.
    const float top = height - 250;
    if (isLoginShown)
        return {{"107082", false, {300, -17}, {20, 285}, {170, 180, 320, 80}, {170, 180, 320, 80}}};
    return {{"107085", true, {300, 103}, {20, top}, {100, top + 120, 455, 110}, {87, top + 150, 455, 110}},
            {"107084", false, {260, -17}, {20, 140}, {30, 0, 580, 150}, {30, 0, 580, 150}},
            {"107086", false, {180, -17}, {170, 320}, {230, 230, 185, 50}, {230, 230, 185, 50}}};
}

// Draws an opaque rectangle whose blending multiplies what is there by one minus its alpha, here
// 0, so the cover's darkness goes within the window. It has to run between the cover's begin and
// end.
void cutWindow(RenderTexture* cover, const Rect& window)
{
    LayerColor* hole = LayerColor::create({255, 255, 255, 255}, window.size.width, window.size.height);
    hole->setPosition(window.origin);
    hole->setBlendFunc({0, 0x0303}); // nothing of the layer: it only takes away
    cover->drawNode(hole);
}
} // namespace

// Opens the help or, on the next tap, closes it; s_tipFlag tells which. The cover, the bubbles and
// their fire hang on m_introNode and go together, but the button's frame has to be removed by its
// tag.
void BaoZangView::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (s_tipFlag)
    {
        s_tipFlag = false;
        m_helpBtn->removeChildByTag(frameTag);
        m_introNode->removeAllChildren();
        return;
    }
    const int height = static_cast<int>(m_introNode->getContentSize().height);
    RenderTexture* cover = RenderTexture::create(640, height);
    cover->getSprite()->setBlendFunc({0x0302, 0x0303});
    cover->clear(0, 0, 0, 0.7f);
    cover->setPosition(320, static_cast<float>(height) / 2);
    m_introNode->addChild(cover, -20);

    Node* frame = Node::create();
    frame->setAnchorPoint({0.5f, 0.5f});
    m_helpBtn->addChild(frame, 0, frameTag);
    addParticle(frame, {{}, m_helpBtn->getContentSize()}, false);

    cover->begin();
    for (const Explained& part : partsOf(m_fbLoginNode->isVisible(), static_cast<float>(height)))
    {
        AllianceIntroTip* bubble = AllianceIntroTip::create(part.arrowUp, part.arrow, localText(part.textId));
        bubble->setPosition(part.bubble);
        m_introNode->addChild(bubble);
        addParticle(m_introNode, part.frame, true);
        cutWindow(cover, part.window);
    }
    cover->end();
    s_tipFlag = true;
}

// Lays fire along the four sides of the frame, with four effects for each side, so up to 16
// emitters. An emitter sits at the middle of its side and its variance of half the length spreads
// the flames to both corners.
void BaoZangView::addParticle(Node* node, const Rect& frame, bool toBatch)
{
    const auto [width, height] = frame.size;
    const struct
    {
        const char* prefix;
        float length;
        Point place;
        Point variance;
    } sides[] = {
        {"ShowFire_", width, {frame.midX(), frame.minY() - 3}, {width / 2, 0}},
        {"ShowFire_", width, {frame.midX(), frame.maxY() - 3}, {width / 2, 0}},
        {"ShowFireUp_", height, {frame.minX(), frame.midY()}, {0, height / 2}},
        {"ShowFireUp_", height, {frame.maxX(), frame.midY()}, {0, height / 2}},
    };
    for (int i = 1; i <= 4; ++i)
    {
        for (const auto& side : sides)
        {
            // The count follows the length: a side of 320 gets 96 particles, one of 80 gets 24.
            ParticleSystem* fire = ParticleController::createParticle(side.prefix + std::to_string(i), {},
                                                                      static_cast<int>(side.length * 0.3f));
            if (!fire)
                continue;
            fire->setPosition(side.place);
            fire->setPositionVariance(side.variance);
            // Batched fire is moved to order -10, above the cover at -20, which would otherwise
            // darken it.
            if (!toBatch)
                node->addChild(fire);
            else if (m_batches.add(fire, node))
                node->reorderChild(fire->getParent(), -10);
        }
    }
}
