/*
 * Draws what stands on a tile for a while: a camp, a dig or fog. For a CampSprite the state of the
 * tile and the marches decide both the picture and m_campType, and remove later goes by that type.
 * Cleared fog lifts in an animation, has the map update the tile and only then goes.
 * DenseFogSprite is the plain drifting fog, with a random picture, and shares the endless fading
 * with the fog being cleared.
 */
#include "scene/world/CampSprite.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/WorldController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/TilePictures.h"
#include "scene/world/WorldMapView.h"

namespace
{
/** Each at its own pace. */
void billow(Sprite* fog)
{
    QBRandom& random = GlobalData::shared()->random;
    const auto thin = static_cast<uint8_t>(random.nextInt(100, 150));
    const auto thick = static_cast<uint8_t>(random.nextInt(200, 255));
    // Hundredths of a second: a draw of 125 gives 1.25 seconds. Separate draws for each sprite
    // keep neighbouring puffs from fading in step.
    const float thinning = static_cast<float>(random.nextInt(100, 150)) / 100;
    const float thickening = static_cast<float>(random.nextInt(100, 150)) / 100;
    fog->runAction(RepeatForever::create(
        Sequence::create(FadeTo::create(thinning, thin), FadeTo::create(thickening, thick))));
}
} // namespace

CampSprite* CampSprite::create(const WorldCityInfo& tile)
{
    auto* camp = autoreleased(new CampSprite);
    return camp->init(tile) ? camp : nullptr;
}

bool CampSprite::init(const WorldCityInfo& tile)
{
    m_tilePoint = tile.cityTilePoint;
    const char* picture = getPngUrl(tile);
    // No picture means that the tile has nothing to show, and create then returns null.
    if (!picture)
        return false;
    // Should the frame be missing, the sprite is still made and keeps its type, so remove works on
    // it as usual.
    if (SpriteFrame* frame = CCLoadSprite::getSF(picture))
        initWithSpriteFrame(frame);
    if (m_campType == clearingFog)
        playDenseClearingAct();
    return true;
}

// Does more than name a picture: it drops the children and sets m_campType, on which init and
// remove rely. A null result leaves the type as it was.
const char* CampSprite::getPngUrl(const WorldCityInfo& tile)
{
    removeAllChildren();
    const WorldController* world = WorldController::getInstance();
    const double now = world->getTime();
    // Fog still being cleared comes before the test for a camp, so it shows on a tile of whatever
    // type.
    if (tile.denseFog.m_clarFogEndTime > now)
    {
        m_campType = clearingFog;
        return "0051.png";
    }
    if (tile.cityType != WorldCityType::camp)
        return nullptr;
    for (const auto& [uuid, march] : world->marchInfo)
    {
        if (march.endPointIndex != tile.cityIndex)
            continue;
        // An ordinary march counts only once it has arrived; one still on its way here leaves the
        // search going. The first march that fits decides.
        if (march.marchType == MarchMethodType::ordinary && march.endTime <= now)
        {
            m_campType = stationed;
            return "0022.png";
        }
        if (TilePictures::isDigging(march) && march.treasureMapTime > 0)
        {
            m_campType = digging;
            return "927.png";
        }
    }
    return nullptr;
}

void CampSprite::playDenseClearingAct()
{
    billow(this);
}

void CampSprite::doClearDense()
{
    constexpr int frameCount = 10;
    Animation* lifting = Animation::create();
    // The numbers are padded to two digits, from fog00001.png to fog00010.png. At 0.1 seconds each
    // the ten frames last one second.
    for (int number = 1; number <= frameCount; ++number)
        lifting->addSpriteFrame(CCLoadSprite::loadResource(CCCommonUtils::format("fog000%02d.png", number)));
    lifting->setDelayPerUnit(0.1f);
    setDisplayFrame(lifting->getFrames().front()->getSpriteFrame());
    // Ends the endless fading, which would go on changing the opacity during the animation. It
    // must stand before runAction, or it would stop the new sequence too.
    stopAllActions();
    // The map is updated before the sprite removes itself, so the callback still runs on a sprite
    // in its place.
    runAction(Sequence::create(Animate::create(lifting), VoidCallback::create(this, &CampSprite::c2sCityInfo),
                               RemoveSelf::create()));
}

void CampSprite::c2sCityInfo()
{
    const WorldMapView* view = WorldMapView::instance();
    // Without a view or its map there is nothing to update, and only the log line is written.
    if (view && view->m_map)
        view->m_map->updateDynamicMap(m_tilePoint);
    LOG_INFO("CampSprite::c2sCityInfo");
}

// Camps and digs vanish at once, while fog takes its leave through the animation and removes
// itself at the end. With none of these types set nothing happens.
void CampSprite::remove()
{
    if (m_campType == stationed || m_campType == digging)
        removeFromParent();
    else if (m_campType == clearingFog)
        doClearDense();
}

DenseFogSprite* DenseFogSprite::create(const WorldCityInfo& /*tile*/)
{
    return createWith<DenseFogSprite>(&DenseFogSprite::init);
}

bool DenseFogSprite::init()
{
    initWithSpriteFrame(CCLoadSprite::loadResource(getRandomFileName()));
    setScale(1.5f);
    // Only the start is this faint: the first fade lifts it to at least 100, and the loop never
    // comes back to 20.
    setOpacity(20);
    runFadeAct();
    return true;
}

const char* DenseFogSprite::getRandomFileName()
{
    constexpr const char* puffs[] = {"0047.png", "0048.png", "0049.png", "0050.png"};
    // The remainder by the number of pictures keeps the index in range: a draw of 10 leaves 2 and
    // gives 0049.png.
    return puffs[GlobalData::shared()->random.nextInt(10, 5001) % std::ssize(puffs)];
}

void DenseFogSprite::runFadeAct()
{
    billow(this);
}
