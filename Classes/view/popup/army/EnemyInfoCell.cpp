/*
 * Draws one march in the list of those that approach: who sends it, of what kind it is and when it
 * arrives, with one bar or, for a rally, two. The row keeps an index into the controller's
 * m_enemyInfos and looks the entry up again on each use, since that list can change in the
 * meantime. setData copies type and times, and each tick works out the time left from them. When
 * the entry is gone or its time has run out, the row posts watchTowerChange to have the list
 * filled again.
 */
#include "view/popup/army/EnemyInfoCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/EnemyInfoController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/army/ArrivalTexts.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
using Method = MarchMethodType;

// Matches a type of march with the id of its name; isFriendly only picks the colour of that text.
struct MarchKind
{
    Method method;
    const char* nameId;
    bool isFriendly;
};
// Stands in for types that the table lacks, and lends its name to marches towards a building of
// the player's own alliance.
constexpr MarchKind otherMarch = {Method::reinforce, "108586", true};
constexpr MarchKind marchKinds[] = {
    {Method::ordinary, "108607", false}, {Method::scout, "108605", false},
    {Method::trade, "108606", true},     {Method::rally, "115132", false},
    {Method::joinRally, "108582", true}, {Method::blackKnight, "108607", false},
    {Method::zombie, "108607", false},
};

// A type without an entry gets otherMarch, so callers needn't check. The reference points to
// constants and stays valid.
const MarchKind& kindOf(int type)
{
    const auto* kind = std::ranges::find(marchKinds, static_cast<Method>(type), &MarchKind::method);
    return kind != std::end(marchKinds) ? *kind : otherMarch;
}

// 30 seconds left of 120 give 0.75. More time left than the duration gives 0, and a duration of 0
// counts as done, which avoids the division.
float shareDone(double secondsLeft, double duration)
{
    return duration > 0 ? static_cast<float>(std::clamp(1 - secondsLeft / duration, 0.0, 1.0)) : 1;
}
} // namespace

EnemyInfoCell* EnemyInfoCell::create(int index, int buildKey)
{
    return createWith<EnemyInfoCell>(&EnemyInfoCell::init, index, buildKey);
}

bool EnemyInfoCell::init(int index, int buildKey)
{
    CCBLoadFile("EnemyInfoCell", this, this);
    // The layout's own position and colour have to be saved before setData, which overwrites them
    // for some kinds and goes back to them for others.
    m_usualNameY = m_nameLabel->getPositionY();
    m_usualKindColor = m_timeLabel->getColor();
    // Has to exist before setData, as showSender may use it straight away.
    m_headImgNode = ZVHeadImgNode::create();
    setData(index, buildKey);
    setContentSize(byScreen(Size(620, 150), Size(1500, 270)));
    tickOnStage(this, &EnemyInfoCell::onEnterFrame);
    return true;
}

bool EnemyInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_watchBtn, m_picNode, m_nameLabel, m_timeLabel, m_node1, m_bar, m_barLabel,
                 m_node2, m_titleLabel0, m_titleLabel1, m_bar0, m_bar1, m_barLabel0, m_barLabel1);
}

ControlHandler EnemyInfoCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickWatchBtn", &EnemyInfoCell::onClickWatchBtn)
        .does("onMoreClick", &EnemyInfoCell::onMoreClick);
}

// Who comes

const EnemyInfo* EnemyInfoCell::getEnemy() const
{
    const std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    // A negative index turns into a huge number in the cast and so counts as past the end. The
    // pointer leads into the vector, so it shouldn't be kept beyond the current call.
    return static_cast<size_t>(m_index) < enemies.size() ? &enemies[m_index] : nullptr;
}

void EnemyInfoCell::setData(int index, int buildKey)
{
    m_index = index;
    m_buildKey = buildKey;
    if (const EnemyInfo* enemy = getEnemy())
    {
        // A tick may have hidden the row when its former entry was gone.
        m_mainNode->setVisible(true);
        m_type = enemy->type;
        m_marchTime = enemy->marchTime;
        m_arrivalTime = enemy->arrivalTime;
        // What remains of the whole time once the march is taken off: created at 1000 and arriving
        // at 1900 with a march of 300 leaves 600 for gathering.
        m_gatherTime = m_arrivalTime - enemy->createTime - m_marchTime;
        showSender(*enemy);
        showKind(*enemy);
    }
    // Fills the bars without waiting for a tick, and hides the row if there is no entry.
    onEnterFrame(0);
}

void EnemyInfoCell::showSender(const EnemyInfo& enemy)
{
    std::string name = nameWithAlliance(enemy.abbr, enemy.name);
    // For monsters the uid is the key of their name, and the level is added to it.
    if (m_type == EnemyInfo::monsters)
        name =
            CCCommonUtils::getNameById(enemy.uid) + "  " + localText("107005", {std::to_string(enemy.level)});
    m_nameLabel->setString(name);
    if (m_type == EnemyInfo::rally) // it makes room for the second bar
    {
        m_nameLabel->setFontSize(byScreen(22, 50));
        m_nameLabel->setPositionY(byScreen(120, 130));
    }
    else
    {
        // A row can be filled again with another march, so what a rally has changed must be set
        // back.
        m_nameLabel->setFontSize(byScreen(26, 50));
        m_nameLabel->setPositionY(m_usualNameY);
    }

    const int size = byScreen(108, 180);
    // Removes the picture from an earlier filling.
    m_picNode->removeAllChildren();
    m_picNode->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(enemy.pic + ".png"), size));
    if (CCCommonUtils::isUseCustomPic(enemy.picVer))
        m_headImgNode->initHeadImgUrl2(m_picNode, CCCommonUtils::getCustomPicUrl(enemy.uid, enemy.picVer), 1,
                                       static_cast<float>(size), true);
}

void EnemyInfoCell::showKind(const EnemyInfo& enemy)
{
    const MarchKind& kind = kindOf(m_type);
    // Changes only the name; the colour below still follows the kind of march.
    const bool isAtOwnTerritory = isAtAllianceBuilding(enemy) && namesOwnAlliance(enemy);
    const std::string name = localText(isAtOwnTerritory ? otherMarch.nameId : kind.nameId);
    const bool isRally = m_type == EnemyInfo::rally;
    m_node1->setVisible(!isRally);
    m_node2->setVisible(isRally);
    // For a rally this label gives the date of arrival, and the name goes to the title of the
    // first bar.
    m_timeLabel->setString(isRally ? CCCommonUtils::timeStampToDate(enemy.arrivalSeconds) : name);
    m_timeLabel->setColor(kind.isFriendly ? Color3B(62, 85, 46) : m_usualKindColor);
    m_timeLabel->setVisible(true);
    if (!isRally)
        return;
    m_titleLabel0->setString(name);
    m_titleLabel1->setString(localText("129056"));
}

// When

/** The notice has the list filled again, and this row may end by it. */
void EnemyInfoCell::onEnterFrame(float /*seconds*/)
{
    const EnemyInfo* enemy = getEnemy();
    if (!enemy)
    {
        m_mainNode->setVisible(false);
        return post(NewEnemyInfoMoreView::watchTowerChange);
    }
    // Monsters show their time in any case, the others only if the building's entries include the
    // arrival. Without it there is no countdown, and no notice at its end.
    if (enemy->type != EnemyInfo::monsters &&
        !NewEnemyInfoMoreView::isContains(NewEnemyInfoMoreView::arrival, m_buildKey))
        return showWithoutTime(*enemy);

    // In seconds; an arrival that has passed is held at 0.
    const int left = std::max(static_cast<int>(m_arrivalTime - worldTime()), 0);
    if (m_type == EnemyInfo::rally)
        showRally(left);
    else
        showMarch(*enemy, left);
    // Stays last, because the row may not outlive the notice and nothing may use its members
    // afterwards.
    if (left == 0)
        post(NewEnemyInfoMoreView::watchTowerChange);
}

void EnemyInfoCell::showWithoutTime(const EnemyInfo& enemy)
{
    const auto method = static_cast<Method>(enemy.type);
    const ArrivalTexts* texts = findArrivalTexts(method, enemy);
    // A scout gets its own text even if arrival texts are found. The others use the text found for
    // them, or the common one if there is none.
    m_barLabel->setString(localText(method == Method::scout ? "137440"
                                    : texts                 ? texts->withoutTime
                                                            : "108611"));
    m_bar->setColor({0, 0, 0});
}

void EnemyInfoCell::showMarch(const EnemyInfo& enemy, int secondsLeft)
{
    const std::string time = CC_SECTOA(secondsLeft);
    const ArrivalTexts* texts = findArrivalTexts(static_cast<Method>(enemy.type), enemy);
    m_barLabel->setString(texts ? localText(texts->withTime, {time}) : time);
    m_barLabel->setMaxScaleXByWidth(550);
    // Takes back the black that showWithoutTime may have left.
    m_bar->setColor({255, 255, 255});
    m_bar->setScaleX(shareDone(secondsLeft, m_marchTime));
}

void EnemyInfoCell::showRally(int secondsLeft)
{
    // The march comes last, so time beyond its length is gathering. With a march of 300, 500
    // seconds left split into 200 and 300; 120 left are all march, and the second bar stands at
    // 0.6.
    const int gathering = std::max(secondsLeft - m_marchTime, 0);
    const int marching = secondsLeft - gathering;
    m_barLabel0->setString(CC_SECTOA(gathering));
    m_bar0->setScaleX(shareDone(gathering, m_gatherTime));
    m_barLabel1->setString(CC_SECTOA(marching));
    // The fixed 0 matters for a march time of 0, for which shareDone would fill the bar while the
    // rally still gathers.
    m_bar1->setScaleX(gathering > 0 ? 0 : shareDone(marching, m_marchTime));
}

// What the player does

void EnemyInfoCell::cellTouchEnded()
{
    // A touch on a row whose entry has gone does nothing. The uuid is handed on and not the index,
    // which may stand for another march later.
    if (const EnemyInfo* enemy = getEnemy())
        openPanel(NewEnemyInfoMoreView::create(enemy->uuid, m_buildKey, enemy->type));
}

void EnemyInfoCell::onClickWatchBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    cellTouchEnded();
}

void EnemyInfoCell::onMoreClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(BuildMoreInfoView::create(m_buildKey, false, -1));
}
