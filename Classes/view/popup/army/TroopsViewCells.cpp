/*
 * Makes the pieces that are stacked in the army overview: the summary, the single rows, and the
 * sections that hold rows. Each init loads its layout, which binds the members through
 * onAssignCCBMemberVariable, before it fills them. ownedKinds decides which kinds get a row, for
 * hasRows as well as for a section's init, so the two agree. The figures are read once, at
 * creation; only the lord's picture arrives later, when its sheet has loaded.
 */
#include "view/popup/army/TroopsViewCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/army/ArmyFigures.h"
#include "view/popup/army/MarchFormationView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
int rowPitch()
{
    return byScreen(127, 250);
}

bool offersFormations()
{
    return FunBuildController::getInstance()->getMainCityLv() >= 15 && GlobalData::shared()->troopSwitch == 2;
}

std::vector<ArmyInfo*> ownedKinds(TroopTotalTmpInfoCell::Kind kind)
{
    const bool areSoldiers = kind == TroopTotalTmpInfoCell::soldiers;
    std::vector<ArmyInfo*> owned;
    // Soldiers on the march still count as owned: 0 free and 50 marching give a row, while a trap
    // kind needs at least 1 free. The pointers lead into GlobalData's own maps, so no ArmyInfo is
    // copied.
    for (auto& [id, info] : areSoldiers ? GlobalData::shared()->armyMap : GlobalData::shared()->fortMap)
        if (info.free > 0 || (areSoldiers && info.march > 0))
            owned.push_back(&info);
    return owned;
}

void addPicture(const Bound<Node>& holder, const std::string& frame, float scale = 1)
{
    Sprite* picture = CCLoadSprite::createSprite(frame);
    picture->setScale(scale);
    if (isHD())
        CCCommonUtils::setSpriteMaxSize(picture, 190);
    holder->addChild(picture);
}

void setHeight(const Bound<NineSprite>& ground, int height)
{
    ground->setContentSize({ground->getContentSize().width, static_cast<float>(height)});
}
} // namespace

// The summary

TroopMoreInfoCell* TroopMoreInfoCell::create()
{
    return createWith<TroopMoreInfoCell>(&TroopMoreInfoCell::init);
}

int TroopMoreInfoCell::getHeight()
{
    if (offersFormations())
        return byScreen(315, 740);
    return byScreen(255, 610);
}

bool TroopMoreInfoCell::init()
{
    useSheets(this, {7, 504});
    CCBLoadFile("ResMoreInfoCell", this, this);
    showFigures();
    // Without the buttons m_moveNode sinks by 60, just what getHeight gives up in its first pair,
    // 315 - 255.
    if (!offersFormations())
        m_moveNode->moveBy(0, -60);
    // Each sheet that finishes calls asyDelayLoad, so it can run up to three times for one cell.
    for (int sheet = 1; sheet <= 3; ++sheet)
        CCLoadSprite::doLoadResourceAsync("General/General_%d.plist",
                                          ObjectCallback::create(this, &TroopMoreInfoCell::asyDelayLoad),
                                          sheet);
    return true;
}

void TroopMoreInfoCell::showFigures()
{
    const std::pair<const char*, std::string> figures[] = {{"102149", ArmyFigures::soldiers()},
                                                           {"102141", ArmyFigures::marchSlots()},
                                                           {"102125", ArmyFigures::upkeep()},
                                                           {"102185", ArmyFigures::traps()},
                                                           {"102186", ArmyFigures::wounded()}};
    // Entry i of the table fills caption i and figure i, so all three must keep the same order and
    // length.
    for (size_t i = 0; i < std::size(figures); ++i)
    {
        m_captions[i]->setString(localText(figures[i].first));
        m_figures[i]->setString(figures[i].second);
    }

    // Stricter than offersFormations alone: with the feature open but no soldiers, the buttons are
    // hidden and disabled, while the cell keeps its greater height.
    const bool canForm =
        offersFormations() && TroopTotalTmpInfoCell::hasRows(TroopTotalTmpInfoCell::soldiers);
    for (const Bound<Button>& button : {m_formationBtn1, m_formationBtn2})
    {
        button->setVisible(canForm);
        button->setEnabled(canForm);
    }
}

bool TroopMoreInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_troopText", m_captions)
        .asFamily("m_troopNumText", m_figures)
        .MEMBERS(m_headPicNode, m_moveNode, m_formationBtn1, m_formationBtn2);
}

ControlHandler TroopMoreInfoCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFormation1Click", &TroopMoreInfoCell::onFormation1Click)
        .does("onFormation2Click", &TroopMoreInfoCell::onFormation2Click);
}

/** The lord's bust may lie on any of the three sheets. */
void TroopMoreInfoCell::asyDelayLoad(RefObject* /*texture*/)
{
    const std::string frame = player().pic + "_bust.png";
    // The sheet that has come in may not be the one with the bust; then a later callback tries
    // again.
    if (!CCLoadSprite::getSF(frame))
        return;
    Sprite* bust = CCLoadSprite::createSprite(frame);
    bust->setScale(byScreen(0.4f, 1));
    // A later sheet finds the frame too and comes here again, so the earlier bust is removed first
    // and they do not pile up.
    m_headPicNode->removeAllChildren();
    m_headPicNode->addChild(bust);
}

void TroopMoreInfoCell::onFormation1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(MarchFormationView::create(1));
}

void TroopMoreInfoCell::onFormation2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(MarchFormationView::create(2));
}

// A row

TroopTmpInfoCell* TroopTmpInfoCell::create(ArmyInfo* kind, bool isTrap)
{
    return createWith<TroopTmpInfoCell>(&TroopTmpInfoCell::init, kind, isTrap);
}

bool TroopTmpInfoCell::init(ArmyInfo* kind, bool isTrap)
{
    CCBLoadFile("TroopsTmpInfoCell", this, this);
    m_fortNode->setVisible(isTrap);
    m_armyNode->setVisible(!isTrap);
    m_levelSprNode->setVisible(!isTrap);
    if (isTrap)
        initfortData(kind);
    else
        initArmyData(kind);
    return true;
}

bool TroopTmpInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picHead, m_levelSprNode, m_fortNode, m_msg1Label, m_msg2Label, m_msg3Label, m_picNode1,
                 m_picNode2, m_armyNode, m_nameTTF, m_freeNode, m_freeNumTTF, m_foodPicNode, m_footNumTTF,
                 m_marchNode, m_marchNumTTF);
}

void TroopTmpInfoCell::initArmyData(ArmyInfo* soldiers)
{
    // The total is shared by two labels: 30 free and 20 marching show as 30/50 and 20/50. A
    // negative sum is shown as 0.
    const std::string ofAll = "/" + CC_CMDITOA(std::max(soldiers->free + soldiers->march, 0));
    const long food = GlobalData::shared()->resourceInfo.food;
    m_nameTTF->setString(CCCommonUtils::getNameById(soldiers->armyId));
    m_freeNumTTF->setString(CC_CMDITOA(soldiers->free) + ofAll);
    m_footNumTTF->setString(CC_CMDITOA(ArmyController::getInstance()->getUpKeep(soldiers)) + "/" +
                            CC_ITOA_K(food));
    m_marchNumTTF->setString(CC_CMDITOA(soldiers->march) + ofAll);
    showHead(soldiers->getHeadIcon());
    // Grades count from 0 and the pictures from 1, so grade 0 takes Roman_1.png.
    addPicture(m_levelSprNode, CCCommonUtils::format("Roman_%d.png", soldiers->grade + 1));
    addPicture(m_foodPicNode, "ui_food.png", 0.8f);
    addPicture(m_marchNode, "icon-cunhuo.png");
}

void TroopTmpInfoCell::initfortData(const ArmyInfo* traps)
{
    m_msg1Label->setString(CCCommonUtils::getNameById(traps->armyId));
    m_msg2Label->setString("");
    m_msg3Label->setString(CC_CMDITOA(traps->free));
    showHead(traps->getBodyIcon());
    addPicture(m_picNode1, "icon-cunhuo.png");
}

void TroopTmpInfoCell::showHead(const std::string& frame)
{
    m_picHead->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), byScreen(90, 190)));
}

// A section

TroopTotalTmpInfoCell* TroopTotalTmpInfoCell::create(Kind kind)
{
    return createWith<TroopTotalTmpInfoCell>(&TroopTotalTmpInfoCell::init, kind);
}

bool TroopTotalTmpInfoCell::hasRows(Kind kind)
{
    return !ownedKinds(kind).empty();
}

bool TroopTotalTmpInfoCell::init(Kind kind)
{
    CCBLoadFile("TroopsTotalTmpInfoCell", this, this);
    m_troopTitleText->setString(localText(kind == soldiers ? "102187" : "102188"));
    m_btnTip->setVisible(kind == soldiers);
    int rows = 0;
    for (ArmyInfo* owned : ownedKinds(kind))
    {
        Node* row = TroopTmpInfoCell::create(owned, kind != soldiers);
        // Rows are laid from the bottom up, so the first kind lies lowest: with a pitch of 127
        // they stand at 0, 127 and 254. The same counter tells fitRows how many there are.
        row->setPositionY(static_cast<float>(rows++ * rowPitch()));
        m_listNode->addChild(row);
    }
    fitRows(rows);
    return true;
}

/** The layout has room for one. */
void TroopTotalTmpInfoCell::fitRows(int rows)
{
    // Three rows with a pitch of 127 need 254 more than the layout's one, so the outer ground
    // becomes 265 + 254 = 519. No rows count like one.
    const int more = std::max(rows - 1, 0) * rowPitch();
    setHeight(m_bg1, byScreen(265, 400) + more);
    for (const Bound<NineSprite>& inner : {m_bg2, m_bg3, m_bg4})
        setHeight(inner, byScreen(220, 350) + more);
    const auto rise = static_cast<float>(more);
    // Where the layout's own position is the base, the rise is added to it, so this may run just
    // once per section.
    m_titleBG->setPositionY(rows <= 1 && !isHD() ? -7.6f : m_titleBG->getPositionY() + rise);
    m_titleNode->setPositionY(isHD() ? m_titleNode->getPositionY() + rise : rise);
    // Has to follow the line above, as the button takes over the title's new position.
    m_btnTip->setPositionY(m_titleNode->getPositionY());
    // TroopsView stacks the next piece by this size, so it has to be taken after the ground has
    // grown.
    setContentSize(m_bg1->getContentSize());
}

bool TroopTotalTmpInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_troopTitleText, m_bg1, m_bg2, m_bg3, m_bg4, m_titleBG, m_titleNode, m_listNode, m_btnTip);
}

ControlHandler TroopTotalTmpInfoCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onHelpBtnClick", &TroopTotalTmpInfoCell::onHelpBtnClick);
}

void TroopTotalTmpInfoCell::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_titleNode)
        return;
    ValueArray* places = ValueArray::create();
    for (const float below : {70.f, 160.f})
    {
        // getPosition is in the parent's space, so the parent converts it. A title at 254 gives
        // places at 184 and 94 before the conversion.
        const Point place =
            m_titleNode->getParent()->convertToWorldSpace(m_titleNode->getPosition() - Point(0, below));
        // The receiver reads the numbers in this order: x and y of the first place, then of the
        // second.
        places->add(BoxedInt::create(static_cast<int>(place.x)));
        places->add(BoxedInt::create(static_cast<int>(place.y)));
    }
    post(helpWanted, places);
}
