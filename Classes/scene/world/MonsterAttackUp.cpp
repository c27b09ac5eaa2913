/*
 * Fills a popup about the first zombie march in the controller's list: where it is, its bust, both
 * sides' strength, the rewards and a countdown to its arrival. The popup keeps no copy of the
 * march. getEnemyInfo looks it up anew for each use, so its callers must cope with null once the
 * march has left the list. In init the layout has to be loaded before update and addMarchInfo run,
 * since they write to labels that are bound from it.
 */
#include "scene/world/MonsterAttackUp.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr Color3B coordinateColor{11, 137, 255};
constexpr int rewardSize = 108;
} // namespace

MonsterAttackUp* MonsterAttackUp::create()
{
    return createWith<MonsterAttackUp>(&MonsterAttackUp::init);
}

EnemyInfo* MonsterAttackUp::getEnemyInfo()
{
    // Must stay a reference: the returned pointer leads into this vector, and a local copy would
    // be gone when the method returns.
    std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    const auto found = std::ranges::find(enemies, static_cast<int>(EnemyInfo::zombies), &EnemyInfo::type);
    return found == enemies.end() ? nullptr : &*found;
}

bool MonsterAttackUp::init()
{
    PopupBaseView::init();
    useSheets(this, {206, 509});
    loadLayout(this, "MonsterAttackMSG");
    setModelLayerTouchCallback([this](Touch* touch) { onModelLayerTouch(touch); });
    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    // Fills the countdown at once instead of waiting for the first scheduled call; the argument is
    // ignored.
    update(1);
    addMarchInfo();
    return true;
}

bool MonsterAttackUp::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconNode, m_nameAndLvText, m_dropText, m_coordText, m_vs_label, m_recommended_force,
                 m_recommended_forceNum, m_player_force, m_player_forceNum, m_progressText)
        .asFamily("m_itemText", m_itemTexts)
        .asFamily("m_itemPicNode", m_itemPicNodes)
        .asFamily("m_itemTouchNode", m_itemTouchNodes);
}

ControlHandler MonsterAttackUp::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onScoutBtnClick", &MonsterAttackUp::onScoutBtnClick);
}

// What it tells

void MonsterAttackUp::update(float /*seconds*/)
{
    // A march that is already due shows 0 and not a negative number: arrival at 100 with the world
    // at 103 gives -3, raised to 0. Once the march is gone the label keeps its last text.
    if (const EnemyInfo* enemy = getEnemyInfo())
        m_progressText->setString(CC_SECTOA(std::max(static_cast<int>(enemy->arrivalTime - worldTime()), 0)));
}

void MonsterAttackUp::addMarchInfo()
{
    const EnemyInfo* enemy = getEnemyInfo();
    if (!enemy)
        return;
    m_nameAndLvText->setString(localText("103770"));
    m_dropText->setString(localText("101452"));
    m_vs_label->setString("VS");
    m_coordText->setString(enemy->xyText);
    m_coordText->setColor(coordinateColor);

    // The bust falls back in two steps: the picture named in the march's table row, then the
    // general one, then an empty sprite, so that addChild below gets a node in each case.
    SpriteFrame* bust = CCLoadSprite::getSF(CCCommonUtils::getPropById(enemy->uid, "icon_body") + ".png");
    if (!bust)
        bust = CCLoadSprite::getSF("rm_bust.png");
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(bust ? Sprite::createWithSpriteFrame(bust) : Sprite::create());

    m_recommended_force->setString(localText("7100166"));
    m_recommended_forceNum->setString(CC_ITOA(enemy->zombieTotalPower));
    m_player_force->setString(localText("105024"));
    m_player_forceNum->setString(CC_ITOA(static_cast<int>(player().getArmyPower())));

    // The last slot is kept for the fixed picture added below. Five ids fill slots 0 to 2 with the
    // first three; a single id fills slot 0 and leaves 1 and 2 as the layout has them.
    const auto rewards = CCCommonUtils::splitString(CCCommonUtils::getPropById(enemy->uid, "reward"), ",");
    for (int slot = 0; slot < slots - 1 && slot < static_cast<int>(rewards.size()); ++slot)
        addReward(slot, CCCommonUtils::getNameById(rewards[slot]), CCCommonUtils::getIcon(rewards[slot]),
                  true);
    addReward(slots - 1, localText("102162"), "MonsterAttack_4.png", false);
}

void MonsterAttackUp::addReward(int slot, const std::string& name, const std::string& picture, bool isGoods)
{
    Sprite* sprite = isGoods ? CCLoadSprite::createSprite(picture, true, CCLoadSpriteType::goods)
                             : CCLoadSprite::createSprite(picture);
    // Adds to the slot without clearing it, so a second call for the same slot would lay one
    // picture over the other.
    m_itemPicNodes[slot]->addChild(CCCommonUtils::setSpriteMaxSize(sprite, rewardSize));
    m_itemTexts[slot]->setString(name);
}

// Handlers

void MonsterAttackUp::onModelLayerTouch(Touch* touch)
{
    // A touch on a reward keeps the popup open. Slots that the layout leaves unbound are passed
    // over.
    const auto isTouched = [touch](const Bound<Node>& reward)
    { return reward && isTouchInside(reward, touch); };
    if (std::ranges::none_of(m_itemTouchNodes, isTouched))
        closeSelf();
}

void MonsterAttackUp::onScoutBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Looked up again because the march may have left the list while the popup was open; the
    // button then does nothing.
    const EnemyInfo* enemy = getEnemyInfo();
    if (!enemy)
        return;
    goToTile(enemy->attXy);
    if (shownMap()) // else the change of scene closes it
        closeSelf();
}
