/*
 * Draws the markers, resource zones, settings panel, rally flag and legend over the kingdom, and
 * switches them on and off. Alliance tiles come by request: getData asks, onMemberDataBack stores
 * them in m_minimapInfo, and showAllianceMember turns them into markers through addCity, each
 * tagged with its tile so that the member switch can tell them apart. Neither the zones nor the
 * panel has a flag for being open: the zones go by their child nodes, the panel by its opacity.
 * The nodes used here must have been built by init before.
 */
#include "scene/world/MinimapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ZVViewport.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/world/KingdomMaps.h"

// What the minimap draws over the kingdom, and the switches for it.

namespace
{
// False until showResource has run once; scaleBack and the first guide depend on it.
constexpr const char* openedKey = "isMiniMapOpened";

struct MarkerLook
{
    const char* picture;
    int rank; // the highest lies on top; those without one lie in the order of their tiles
};
/** By `MinimapView::Marker`. */
constexpr MarkerLook markerLooks[] = {
    {"position_city.png", 3}, {"position_lord.png", 1},      {"position_alli.png", 0},
    {"relic_city.png", 0},    {"position_territory.png", 2},
};

/** From the throne outward, where the fields grow poorer. */
constexpr const char* zoneTexts[] = {"103755", "103754", "103753", "103752", "103751", "103750"};

/** 0 without one. */
int rallyPoint()
{
    return player().isInAlliance() ? player().allianceInfo.rallyPoint : 0;
}

// Tile indexes run from 1 to this number, so it also serves as the floor above which ranked
// markers are stacked.
int tileCount()
{
    return WorldController::getInstance()->mapWidth * WorldController::getInstance()->mapHeight;
}
} // namespace

// Markers

void MinimapView::addCity(int index, Marker kind)
{
    const MarkerLook& look = markerLooks[static_cast<int>(kind)];
    // On a map of 100 by 100 tiles the own city gets 10003 and the leader 10001, while a plain
    // member on tile 4321 gets 4321 and so lies below both.
    Sprite* marker = addSpriteAt(m_cityBatch, look.picture, getPointByIndex(index),
                                 look.rank > 0 ? tileCount() + look.rank : index);
    marker->setTag(index);
    // Index 0 stands for no tile, so such a marker is made but starts unseen, as the relic does.
    marker->setVisible(index != 0 && kind != Marker::relic);
    if (kind == Marker::relic)
        return;
    // A pin stands on its tile.
    marker->setScale(0.5f);
    // The scale must come first, as the box is measured with it: a picture 40 high counts as 20
    // and rises by 10.
    marker->moveBy(0, marker->boundingBox().size.height / 2);
}

// The answer arrives later in onMemberDataBack, which init registers.
void MinimapView::getData()
{
    if (player().isInAlliance() && player().isInSelfServer() && showsHome())
        (new GetAllianceMemberPointCommand)->sendAndRelease();
}

void MinimapView::onMemberDataBack(RefObject* params)
{
    const ValueDict* data = CCCommonUtils::castDict(params);
    MinimapInfo* info = m_minimapInfo;
    // Points outside the map are dropped. A tile named twice keeps its last place, so one in both
    // lists ends as a territory building.
    const auto note = [&](const char* list, MinimapInfo::Place place)
    {
        for (const ValueDict* entry : data->records(list))
            if (const int index = entry->getInt("pointId"); index >= 1 && index <= tileCount())
                info->memberIndexes[index] = place;
    };

    const int leader = data->getInt("pointId");
    // -1 matches no tile, whereas 0 would equal the tag of a marker without a tile.
    info->leaderIndex = leader == 0 ? -1 : leader;
    if (data->has("pointId"))
    {
        if (leader != 0 && leader != info->selfIndex)
            info->memberIndexes[leader] = MinimapInfo::memberCity;
        note("memberPointId", MinimapInfo::memberCity);
        note("territoryPointId", MinimapInfo::territoryBuilding);
    }
    // After a travel they wait for the way home.
    if (showsHome())
        showAllianceMember();
}

void MinimapView::showAllianceMember()
{
    // The own city is tested before the leader, so a player who leads the alliance gets the own
    // city's pin.
    for (const auto& [index, place] : m_minimapInfo->memberIndexes)
    {
        if (place == MinimapInfo::territoryBuilding)
            addCity(index, Marker::territory);
        else if (index == m_minimapInfo->selfIndex)
            addCity(index, Marker::ownCity);
        else
            addCity(index, index == m_minimapInfo->leaderIndex ? Marker::leader : Marker::member);
    }
}

void MinimapView::doClickShowMember()
{
    // The flag must turn first: setAllianceMemeberVisible takes the cross and the legend from it,
    // not from its argument.
    m_showMembers = !m_showMembers;
    setAllianceMemeberVisible(m_showMembers);
}

// Switching off leaves the markers of the player, the leader and the throne as they are; switching
// on makes every marker visible. The member switch must exist, which takes a settings panel built
// for a player in an alliance.
void MinimapView::setAllianceMemeberVisible(bool visible)
{
    const int throne = WorldController::getIndexByPoint(WorldController::centreTile);
    for (Node* marker : m_cityBatch->getChildren())
    {
        const int index = marker->getTag();
        const bool stays =
            index == m_minimapInfo->selfIndex || index == m_minimapInfo->leaderIndex || index == throne;
        if (visible || !stays)
            marker->setVisible(visible);
    }
    m_memberSwitch.forbidden->setVisible(!m_showMembers);
    showLegendEffect();
}

// The zones of the resource fields

/** The view has zoomed out. The first time ever, it shows the zones by itself. */
void MinimapView::scaleBack()
{
    if (!UserDefaults::shared()->getBool(openedKey))
        scrollToResources(&MinimapView::showResourceCallBack);
}

void MinimapView::scrollToResources(Handler<> arrived)
{
    // The captions stand from 10 to 385 above the centre, so 200 brings roughly their middle to
    // the middle of the screen.
    m_viewPort->scrollTo(centring(m_center + Point(200, 200)), VoidCallback::create(this, arrived), true);
}

void MinimapView::showResourceCallBack()
{
    showResource(false);
}

void MinimapView::openResourceAnimationBack()
{
    showResource(true);
}

void MinimapView::clickResourceBtn()
{
    // The caption frames tell whether the zones are on, so hideResource has to empty that node.
    if (m_resourceFrameNode->getChildrenCount() > 0)
        hideResource();
    else
        scrollToResources(&MinimapView::openResourceAnimationBack);
}

void MinimapView::showResource(bool animate)
{
    // Clears an earlier showing so that nothing is doubled. It also brings back the cross, which
    // is why the cross is hidden only afterwards.
    hideResource();
    m_resourceSwitch.forbidden->setVisible(false);
    // Four copies of one picture meet at the centre. Anchor (1, 0) puts its lower right corner
    // there, so the unflipped picture fills the upper left quarter and the others mirror it.
    for (const Point anchor : {Point(1, 0), Point(0, 0), Point(1, 1), Point(0, 1)})
    {
        Sprite* quarter = addSpriteAt(m_beltBatch, "resource_belt.png", m_center);
        quarter->setOpacity(204);
        quarter->setScale(2.2f);
        quarter->setAnchorPoint(anchor);
        quarter->setFlipX(anchor.x == 0);
        quarter->setFlipY(anchor.y == 1);
    }

    // Read before it is set, or the first showing would not lead to the guide.
    const bool isFirstTime = !UserDefaults::shared()->getBool(openedKey);
    UserDefaults::shared()->setBool(openedKey, true);
    Point position = m_center + Point(200, 10);
    // Counts from 6 at the throne down to 1 at the outermost zone.
    int level = std::ssize(zoneTexts);
    for (const char* textId : zoneTexts)
    {
        resourceCaption(textId, position, level--, isFirstTime || animate);
        position += {20, 75};
    }
    // The last caption has faded in after 1.0 + 0.3 seconds, half a second before the guide.
    if (isFirstTime)
        scheduleOnce(&MinimapView::showFirstOpenGuide, 1.8f);
}

void MinimapView::resourceCaption(const char* textId, const Point& position, int level, bool fades)
{
    constexpr Size frameSize(250, 60);
    CCLabelQJ* label = CCLabelQJ::create(localText(textId), 20);
    label->setColor({255, 255, 255});
    label->setPosition(position);
    label->setMaxScaleXByWidth(300);
    m_resourceTextNode->addChild(label);

    Sprite* tip = addSpriteAt(m_resourceFrameNode, "Mail_frame_xiao.png", position);
    // The tip overlaps the frame by one point: if it is 20 wide, its middle lies 125 + 10 - 1 =
    // 134 to the left of the caption's.
    tip->setPositionX(position.x - frameSize.width / 2 - tip->getContentSize().width / 2 + 1);
    NineSprite* frame = CCLoadSprite::createScale9Sprite("Mail_frame009.png");
    frame->setPreferredSize(frameSize);
    frame->setPosition(position);
    m_resourceFrameNode->addChild(frame);

    if (!fades)
        return;
    for (Node* part : std::initializer_list<Node*>{label, tip, frame})
    {
        part->asColored()->setOpacity(0);
        // Level 1 starts at once and level 6 after a full second, so the zones appear from the
        // outside in.
        part->runAction(Sequence::create(DelayTime::create(static_cast<float>(level - 1) * 0.2f),
                                         FadeTo::create(0.3f, 178)));
    }
}

void MinimapView::hideResource()
{
    m_resourceSwitch.forbidden->setVisible(true);
    m_resourceFrameNode->removeAllChildren();
    m_resourceTextNode->removeAllChildren();
    m_beltBatch->removeAllChildren();
}

void MinimapView::showFirstOpenGuide(float /*seconds*/)
{
    GuideController::share()->setGuide("3000100");
}

// The settings panel

bool MinimapView::isSettingOpen() const
{
    return m_settingNode->getChildByTag(settingBackgroundTag)->asColored()->getOpacity() != 0;
}

void MinimapView::showSettingNode()
{
    if (m_settingShown)
        return;
    m_settingShown = true;
    // Taken before the fades start, since they change the opacity that isSettingOpen reads.
    const bool opens = !isSettingOpen();
    // Makes a new action at each call, because one action cannot run on several nodes at once.
    const auto fade = [opens]() -> FiniteTimeAction*
    {
        if (opens)
            return FadeIn::create(0.1f);
        return FadeOut::create(0.2f);
    };
    // Tags 2 to 4 belong to the resource switch and 6 to 8 to the member switch. Nothing has tag
    // 5, and 6 to 8 are missing without an alliance, hence the test.
    for (int tag = resourceSwitchTag; tag <= lastSettingTag; ++tag)
        if (Node* part = m_settingNode->getChildByTag(tag))
            part->runAction(fade());

    Node* background = m_settingNode->getChildByTag(settingBackgroundTag);
    VoidCallback* done = VoidCallback::create(this, &MinimapView::resetSettingNode);
    if (opens)
    {
        m_settingNode->setScaleY(0.7f);
        m_settingNode->setVisible(true);
        background->runAction(fade());
        // The reset hangs on the longest run: 0.38 seconds here, against 0.1 for the fade.
        m_settingNode->runAction(
            Sequence::create(DelayTime::create(0.08f), EaseBackOut::create(ScaleTo::create(0.3f, 1)), done));
    }
    else
    {
        m_settingNode->runAction(ScaleTo::create(0.2f, 1, 0));
        background->runAction(Sequence::create(fade(), done));
    }
    if (SpriteFrame* eye = CCLoadSprite::getSF(opens ? "d-zhengyan.png" : "d-biyan.png"))
        m_settingBtn->setDisplayFrame(eye);
}

// Ends either run and lets showSettingNode work again. After closing, the background's opacity is
// 0, so the whole node is hidden.
void MinimapView::resetSettingNode()
{
    m_settingShown = false;
    m_settingNode->stopAllActions();
    for (Node* part : m_settingNode->getChildren())
        part->stopAllActions();
    m_settingNode->setVisible(isSettingOpen());
}

// The alliance's rally flag

void MinimapView::onShowMarkLine(RefObject* /*nothing*/)
{
    // This takes out the touch node too, but m_markLineNode keeps it for the next flag. Without a
    // rally point it is left with no size.
    m_markLayer->removeAllChildren();
    m_markLineNode->setContentSize({});
    if (rallyPoint() == 0)
        return;
    const Point place = getPointByIndex(rallyPoint());
    m_markLineNode->setContentSize({60, 150});
    // Being 60 wide, the touch area is centred on the tile by the shift of 30.
    m_markLineNode->setPosition(place - Point(30, 0));
    m_markLayer->addChild(m_markLineNode);

    Sprite* flag = addSpriteAt(m_markLayer, "mark_flag.png", place);
    flag->setAnchorPoint({0.5f, 0});
    flag->setScale(0.8f);
    Node* arrow = Node::create();
    CCBLoadFile("UIMAPArrow", arrow, nullptr);
    arrow->setPosition(place);
    m_markLayer->addChild(arrow);
}

void MinimapView::onGoToMarkPt(const Point& point)
{
    if (rallyPoint() != 0)
        jumpTo(WorldController::getPointByIndex(rallyPoint()), point);
}

// The legend shows for six seconds.

void MinimapView::showLegendEffect()
{
    Node* legend = getChildByTag(legendTag);
    if (!legend)
        return;
    // Drops a pending end, so that the time starts anew.
    legend->stopAllActions();
    if (m_showMembers)
    {
        legend->setVisible(true);
        for (Node* part : legend->getChildren())
        {
            part->stopAllActions();
            part->runAction(
                Sequence::create(FadeIn::create(0.5f), DelayTime::create(5), FadeOut::create(0.5f)));
        }
        // Matches the parts' own run of 0.5 + 5 + 0.5 seconds.
        legend->runAction(Sequence::create(DelayTime::create(6),
                                           VoidCallback::create(this, &MinimapView::endShowLegendEffect)));
    }
    else if (legend->isVisible())
    {
        for (Node* part : legend->getChildren())
        {
            part->stopAllActions();
            if (part->asColored()->getOpacity() != 0)
                part->runAction(FadeOut::create(0.2f));
        }
        legend->runAction(Sequence::create(DelayTime::create(0.2f), Hide::create()));
    }
}

void MinimapView::endShowLegendEffect()
{
    Node* legend = getChildByTag(legendTag);
    legend->stopAllActions();
    legend->setVisible(false);
    // The legend is hidden by now, so its parts can regain full opacity unseen.
    for (Node* part : legend->getChildren())
    {
        part->stopAllActions();
        part->asColored()->setOpacity(255);
    }
}
