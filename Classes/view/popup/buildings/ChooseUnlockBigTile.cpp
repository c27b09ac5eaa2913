/*
 * Shows a map of zones, lets the player select one, lists what it holds and opens it for gold.
 * Loading the layout binds the nodes, initData indexes them and initUI paints each zone by its
 * state, in that order, since each step reads what the one before has stored. m_zoneId is the
 * selection that texts, price and button follow; a touch goes to m_touchedZone first and becomes
 * the selection when the finger lifts. The pictures of the contents carry their tip and scale in
 * their own tags, so touching one needs no further lookup.
 */
#include "view/popup/buildings/ChooseUnlockBigTile.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
/** In a zone's node. */
enum ZonePart
{
    // These are tags of children in the loaded layout, so a number changed here must change there
    // too.
    lockMark = 1,
    zonePicture = 2,
    selection = 3,
    nameLabel = 4,
    touchArea = 5,
    secondLockMark = 6
};
/** In a place for what a zone holds. */
enum IconPart
{
    pictureHolder = 1,
    iconName = 2,
    iconText = 3
};

// The "10" is put in front as text, not added: zone 7 reads "107" and zone 12 reads "1012".
std::string propOf(int zone, const char* key)
{
    return CCCommonUtils::getPropById("10" + std::to_string(zone), key);
}

// A zone without this part is passed over, so the layout may leave marks out.
void showPart(const Node* zone, int part, bool show)
{
    if (Node* child = zone->getChildByTag(part))
        child->setVisible(show);
}

// The cast is to the protocol and not to one label class, so any label type works. A missing child
// or one that is no label is skipped.
void setText(const Node* parent, int part, const std::string& text)
{
    if (auto* label = dynamic_cast<LabelProtocol*>(parent->getChildByTag(part)))
        label->setString(text);
}
} // namespace

ChooseUnlockBigTile* ChooseUnlockBigTile::create(int zone)
{
    return createWith<ChooseUnlockBigTile>(&ChooseUnlockBigTile::init, zone);
}

bool ChooseUnlockBigTile::init(int zone)
{
    // Must be set before initUI, which ends by showing this zone as the selected one.
    m_zoneId = zone;
    PopupBaseView::init();
    useSheets(this, {1010});
    setIsHDPanel(true); // for the bar of resources above it
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("AreaUnlock", this, this);
    // Needs the bound tip node, so it cannot come before the layout is loaded.
    hideTouchTips();
    initData();
    initUI();
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

bool ChooseUnlockBigTile::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_zones, m_iconsNode, m_costNode, m_costLab, m_zoneName, m_unlockTips, m_choseZoneTips,
                 m_unlockBtn, m_btnMsgLabel, m_itemTipsNode, m_itemName, m_itemTipsBack);
}

ControlHandler ChooseUnlockBigTile::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onlockTile", &ChooseUnlockBigTile::onlockTile);
}

void ChooseUnlockBigTile::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
}

void ChooseUnlockBigTile::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    PopupBaseView::onExit();
}

// The map

void ChooseUnlockBigTile::initData()
{
    m_zoneNodes = ValueDict::create();
    // A zone's tag is its id. The key is that id as text, the form ifShowSelectedSkin looks up.
    for (Node* zone : m_zones->getChildren())
        m_zoneNodes->set(std::to_string(zone->getTag()), zone);
    m_itemIcons = ValueArray::create();
    m_iconNodes = ValueArray::create();
    std::vector<Node*> places = m_iconsNode->getChildren();
    // showContents gives entry i to place i, so the tags and not the order of children in the
    // layout decide which place comes first.
    std::ranges::sort(places, {}, &Node::getTag);
    for (Node* place : places)
        m_iconNodes->add(place);
}

void ChooseUnlockBigTile::initUI()
{
    m_btnMsgLabel->setString(localText("102113"));
    m_unlockTips->setString(localText("7100298"));
    m_choseZoneTips->setString(localText("7100299"));
    for (const ValueDict::Entry& entry : *m_zoneNodes)
    {
        const auto* zone = static_cast<Node*>(entry.value);
        showPart(zone, selection, false);
        const int state = FunBuildController::getInstance()->m_bigTiles[zone->getTag()].state;
        // With a state outside these three, the picture and both lock marks stay as the layout has
        // them. An open zone is drawn at full opacity, a locked one at 180, and only the plain
        // locked state shows the marks.
        const bool isKnown = state == BigTileInfo::locked || state == BigTileInfo::open ||
                             state == BigTileInfo::lockedWithoutMark;
        if (isKnown)
        {
            if (auto* picture = dynamic_cast<Sprite*>(zone->getChildByTag(zonePicture)))
                picture->setOpacity(state == BigTileInfo::open ? 255 : 180);
            showPart(zone, lockMark, state == BigTileInfo::locked);
            showPart(zone, secondLockMark, state == BigTileInfo::locked);
        }
        setText(zone, nameLabel, localText(propOf(zone->getTag(), "name")));
    }
    updateSelectedNode();
}

// An id that is not on the map changes nothing.
void ChooseUnlockBigTile::ifShowSelectedSkin(int zone, bool show)
{
    if (const auto* node = dynamic_cast<Node*>(m_zoneNodes->get(std::to_string(zone))))
        showPart(node, selection, show);
}

// The selected zone

void ChooseUnlockBigTile::updateSelectedNode()
{
    ifShowSelectedSkin(m_zoneId, true);
    m_zoneName->setString(localText(propOf(m_zoneId, "name")));
    const std::vector<std::string> contents = CCCommonUtils::splitString(propOf(m_zoneId, "item"), "|");
    if (contents.empty())
        return;
    showContents(contents);
    showPrice();
}

void ChooseUnlockBigTile::showContents(const std::vector<std::string>& contents)
{
    // The entries share the width evenly, with x measured from the middle. With a width of 640 and
    // four entries the step is 160 and the places stand at -240, -80, 80 and 240.
    const float width = Director::shared()->getWinSize().width;
    const float step = width / static_cast<float>(contents.size());
    float x = step / 2 - width / 2;
    // doTouchIcon walks this list, so the pictures of the zone shown before must leave it.
    m_itemIcons->clear();
    for (int i = 0; i < m_iconNodes->count(); ++i)
    {
        auto* place = static_cast<Node*>(m_iconNodes->get(i));
        const bool isUsed = i < static_cast<int>(contents.size());
        // The loop runs over the places: spare places are hidden, and entries beyond the last
        // place are not shown.
        place->setVisible(isUsed);
        if (!isUsed)
            continue;
        place->setPositionX(x);
        x += step;
        // "picture,name,text,tip,scale"
        const std::vector<std::string> fields = CCCommonUtils::splitString(contents[i], ",");
        Node* holder = place->getChildByTag(pictureHolder);
        if (fields.size() < 5 || !holder)
            continue;
        holder->removeAllChildren();
        const auto scale = static_cast<float>(realOf(fields[4]));
        Sprite* picture = CCLoadSprite::createSprite(fields[0] + ".png");
        picture->setScale(scale);
        // Packs the tip's text id and the scale in hundredths into one number, which doTouchIcon
        // takes apart again. Tip 7100 at scale 0.8 becomes 710080. The scale has the last two
        // digits to itself, so the packing holds for scales from 0 to 0.99.
        picture->setTag(wholeOf(fields[3]) * 100 + static_cast<int>(lround(scale * 100)));
        m_itemIcons->add(picture);
        holder->addChild(picture);
        setText(place, iconName, localText(fields[1]));
        setText(place, iconText, localText(fields[2]));
    }
}

// Both the price on show and the price handed to startOpenTile come from here, so the two agree.
int ChooseUnlockBigTile::getCostGold() const
{
    return rowOf(m_zoneId)->getInt("gold");
}

void ChooseUnlockBigTile::showPrice()
{
    const int price = getCostGold();
    const bool isOpen = FunBuildController::getInstance()->m_bigTiles[m_zoneId].state == BigTileInfo::open;
    m_unlockBtn->setEnabled(!isOpen);
    m_btnMsgLabel->setString(localText(isOpen ? "7100210" : "102113"));
    // A zone that costs nothing hides the price but keeps its button enabled.
    m_costNode->setVisible(!isOpen && price > 0);
    if (!isOpen && price > 0)
        m_costLab->setString(CC_ITOA(price));
}

void ChooseUnlockBigTile::onlockTile(RefObject* /*sender*/, unsigned /*event*/)
{
    // Both tell the player why they refuse.
    auto* controller = FunBuildController::getInstance();
    // The second call is made only if the first agrees. After a refusal by either one the view
    // stays open with its selection.
    if (!controller->canUnlockInnerCityTile(m_zoneId) ||
        !controller->startOpenTile(m_zoneId, 0, getCostGold()))
        return;
    // Copied because closing may destroy this view and m_zoneId with it.
    const int zone = m_zoneId;
    closeSelf();
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
    {
        city->onMoveToBigTile(zone);
        city->stopShadow(zone);
    }
}

// Touches

bool ChooseUnlockBigTile::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Without this, a touch that starts on a picture would end with the zone of an earlier touch.
    m_touchedZone = -1;
    for (const ValueDict::Entry& entry : *m_zoneNodes)
    {
        auto* zone = static_cast<Node*>(entry.value);
        Node* area = zone->getChildByTag(touchArea);
        if (!area || !isTouchInside(area, touch))
            continue;
        m_touchedZone = zone->getTag();
        CCCommonUtils::runTouchNodeScale(zone);
        return true;
    }
    // Zones are tried before pictures. A touch that hits neither is not claimed, so ccTouchEnded
    // does not follow it.
    return doTouchIcon(touch) != -1;
}

void ChooseUnlockBigTile::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    hideTouchTips();
    // A touch on a picture or on the zone already selected has nothing more to do than hide the
    // tip.
    if (m_touchedZone == -1 || m_touchedZone == m_zoneId)
        return;
    // The old mark has to go while m_zoneId still names the old zone.
    ifShowSelectedSkin(m_zoneId, false);
    m_zoneId = m_touchedZone;
    updateSelectedNode();
}

int ChooseUnlockBigTile::doTouchIcon(Touch* touch)
{
    for (RefObject* object : *m_itemIcons)
    {
        auto* icon = static_cast<Node*>(object);
        if (!isTouchInside(icon, touch))
            continue;
        // The reverse of the packing in showContents: 710080 gives tip 7100 and scale 0.8.
        const int textId = icon->getTag() / 100;
        showTouchTips(textId);
        runTouchIconAct(icon, static_cast<float>(icon->getTag() % 100) / 100);
        return textId;
    }
    return -1;
}

// Both steps aim at fixed scales, so a picture tapped again in mid-swing still comes to rest at
// its own size. A scale of 0.8 swells to 0.904 and returns to 0.8.
void ChooseUnlockBigTile::runTouchIconAct(Node* icon, float scale)
{
    icon->stopAllActions();
    icon->runAction(Sequence::create(ScaleTo::create(0.1f, scale * 1.13f), ScaleTo::create(0.15f, scale)));
}

void ChooseUnlockBigTile::showTouchTips(int textId)
{
    constexpr float width = 380;
    constexpr float margin = 15;
    m_itemTipsNode->setVisible(true);
    // The text goes in first because the box takes its height from it. A text 30 high gives a box
    // of 380 by 60, and the text is put 175 left of the box's position and 15 above it.
    m_itemName->setString(localText(std::to_string(textId)));
    const Size size(width, m_itemName->getContentSize().height + 2 * margin);
    m_itemTipsBack->setPreferredSize(size);
    const Point& ground = m_itemTipsBack->getPosition();
    m_itemName->setPosition(ground.x - width / 2 + margin, ground.y + size.height / 2 - margin);
}

void ChooseUnlockBigTile::hideTouchTips()
{
    m_itemTipsNode->setVisible(false);
}
