/*
 * Covers a change of scene with a picture of the old one. keep() draws the running scene into a
 * texture and hangs it there as a child, which update() removes once a frame had all its pictures
 * or patience ends. isKept() and abandon() look it up among the running scene's children, so no
 * pointer to it is stored.
 */
#include "scene/LastScreen.h"

#include "engine/director/Director.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextureCache.h"
#include "engine/node/Scene.h"

void LastScreen::keep()
{
    constexpr int belowTheGate = 9999;
    if (!Renderer::hasContext())
        return;
    // When init() fails, nothing is added and the change stays uncovered.
    if (auto* kept = createWith<LastScreen>(&LastScreen::init))
        Director::shared()->getRunningScene()->addChild(kept, belowTheGate);
}

static LastScreen* findKept()
{
    const Scene* running = Director::shared()->getRunningScene();
    if (!running)
        return nullptr;
    for (Node* child : running->getChildren())
    {
        if (auto* kept = dynamic_cast<LastScreen*>(child))
            return kept;
    }
    return nullptr;
}

bool LastScreen::isKept()
{
    return findKept();
}

void LastScreen::abandon()
{
    if (LastScreen* kept = findKept())
        kept->removeFromParent();
}

RenderTexture* LastScreen::takePicture()
{
    const Size window = Director::shared()->getWinSize();
    RenderTexture* picture =
        RenderTexture::create(static_cast<int>(window.width), static_cast<int>(window.height));
    if (!picture)
        return nullptr;
    picture->beginWithClear(0, 0, 0, 1);
    // Only what is drawn between begin and end lands in the texture.
    Director::shared()->getRunningScene()->visit();
    picture->end();
    return picture;
}

bool LastScreen::init()
{
    constexpr int beforeEverything = -200;
    Layer::init();
    RenderTexture* picture = takePicture();
    if (!picture)
        return false;
    picture->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(picture);
    setTouchMode(TouchMode::oneByOne);
    // Lower numbers are asked first, and ccTouchBegan() claims each touch.
    setTouchPriority(beforeEverything);
    setTouchEnabled(true);
    scheduleUpdate();
    return true;
}

void LastScreen::update(float seconds)
{
    constexpr float patience = 10;
    // The first time counts the making of the new scene, and the last frame may still be one of the old.
    if (++m_frames == 1)
        return;
    m_seconds += seconds;
    if (Renderer::shared()->hadAllPictures() || m_seconds > patience)
    {
        // This may destroy the object: no member may be used below.
        removeFromParent();
        // The scene before still had its own in use when their sheets were released.
        TextureCache::shared()->removeUnusedTextures();
    }
}
