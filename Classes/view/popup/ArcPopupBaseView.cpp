/*
 * Darkens the window but for a round light, whose place depends on the popup's type. The darkness
 * is a texture filled with black, out of which a circle sprite is rubbed; showArcModel builds it,
 * paints it and fades it in. The same paint runs again on Application::surfaceRenewed, so the
 * circle is kept for as long as the texture.
 */
#include "view/popup/ArcPopupBaseView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/director/NotificationCentre.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/platform/Application.h"

#include <map>

namespace
{
/** Darkness with a round hole, drawn again when a new GL context has lost it. */
class Spotlight : public RenderTexture
{
public:
    explicit Spotlight(Node* hole) : m_hole(hole)
    {
        NotificationCentre::shared()->addObserver(this, &Spotlight::paint, Application::surfaceRenewed);
    }
    ~Spotlight() override { NotificationCentre::shared()->removeObserver(this, Application::surfaceRenewed); }

    void paint(RefObject* /*object*/)
    {
        beginWithClear(0, 0, 0, 1);
        m_hole->visit();
        end();
    }

private:
    // The circle is a child of no node, so this reference keeps it for the next paint.
    const CCSafeObject<Node> m_hole;
};
} // namespace

ArcPopupBaseView::ArcPopupBaseView() = default;

ArcPopupBaseView::~ArcPopupBaseView() = default;

bool ArcPopupBaseView::init(int arcType)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    showArcModel(arcType);
    return true;
}

void ArcPopupBaseView::showArcModel(int arcType)
{
    // Shares of the window; the other types have the light of type 0.
    static const std::map<int, Point> lights{
        {0, {0.31f, 0.55f}}, {1, {0.31f, 0.63f}}, {2, {0.5f, 0.5f}}, {3, {0.31f, 0.7f}}, {5, {0.5f, 0.65f}}};
    constexpr uint8_t darkness = 230;

    setModelLayerOpacity(0);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    const auto known = lights.find(arcType);
    const Point light = known == lights.end() ? lights.at(0) : known->second;
    Sprite* hole = CCLoadSprite::createSprite("Circle_1.png");
    hole->setAnchorPoint({0.5f, 0.5f});
    // A window 1000 high gives a scale of 5, and type 2 one of 6.
    hole->setScale(window.height / 200 + (arcType == 2 ? 1 : 0));
    // Adds no colour and multiplies what is there by one minus the circle's alpha, so its opaque
    // parts clear the black.
    hole->setBlendFunc({GL_ZERO, GL_ONE_MINUS_SRC_ALPHA});
    hole->setPosition(window.width * light.x, window.height * light.y);

    auto* spotlight = new Spotlight(hole);
    spotlight->autorelease();
    spotlight->initWithSize(static_cast<int>(window.width), static_cast<int>(window.height));
    spotlight->setPosition(window.width / 2, window.height / 2);
    addChild(spotlight);
    spotlight->paint(nullptr);
    m_arcTexture = spotlight;

    Sprite* dark = m_arcTexture->getSprite();
    // Type 3 is dark at once; the others start clear and reach 230 of 255 in a quarter of a
    // second.
    dark->setOpacity(arcType == 3 ? darkness : 0);
    if (arcType != 3)
        dark->runAction(FadeTo::create(0.25f, darkness));
}
