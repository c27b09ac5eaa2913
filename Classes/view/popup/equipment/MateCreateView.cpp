/*
 * Combines several units of a material into one of the next quality. setData is the centre: it
 * takes the chosen id, reads what is owned and redraws the chain, the slots, the result and the
 * button. A press on the button notes the id in m_pressed, and half a second later startMateCrt
 * sends the order. refreashData handles the answer, redraws and announces the gain. getMaterial
 * hides from the other methods whether they deal with tools or, in the mode ofPieces, with pieces
 * from the bag. The next quality is taken to have the id that follows.
 */
#include "view/popup/equipment/MateCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/command/EquipmentCommands.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Layer.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/store/ToolCreateView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <cmath>

// Nothing is made from this quality, so it gets no result and no button.
static constexpr int bestColour = 5;
static constexpr int endEffect = 1; // the tag of the action

/** The ground of its quality, and the material on it. */
static void addPicture(Node* holder, int itemId, int colour, int size)
{
    // The ground has to come first in the list, since children added later are drawn above it.
    for (Sprite* sprite : {CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(colour)),
                           CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                                      CCLoadSpriteType::goods)})
        holder->addChild(CCCommonUtils::setSpriteMaxSize(sprite, size));
}

MateCreateView* MateCreateView::create(int itemId, int mode, int count, int nextCount)
{
    return createWith<MateCreateView>(&MateCreateView::init, itemId, mode, count, nextCount);
}

MateCreateView::~MateCreateView() = default;

bool MateCreateView::init(int itemId, int mode, int count, int nextCount)
{
    PopupBaseView::init();
    // Must be set before setData, as getMaterial and findChain choose their source by it.
    m_mode = mode;
    // refreashData announces m_orderedId + 1, so there must be a value even if a material is
    // finished before this view has ordered one.
    m_orderedId = itemId;
    useSheets(this, {207, 306, 305});
    setIsHDPanel(true);
    const Node* layout = loadLayout(this, "MateCreateView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    else if (layout)
        stretch();
    CCCommonUtils::setButtonTitle(m_crtBtn, localText("119028"));
    m_particleLayer = Layer::create();
    setTitleName(localText("119028"));
    setPrcNodeTag();
    m_needLabel->setString(localText("119020"));
    m_needLabel->setVisible(false);
    setData(itemId, count, nextCount);
    setParticle();
    touchesOnStage(this, 0, Swallow::no);
    observeOnStage(this, EquipmentController::materialCreateEnd, &MateCreateView::refreashData);
    observeOnStage(this, LogInData::renewed, &MateCreateView::onDataRenewed);
    return true;
}

void MateCreateView::stretch()
{
    const float extra = std::trunc(getExtendHeight());
    if (extra >= 284)
        m_midNode->setScale(1.05f);
    if (extra <= 10)
        m_midNode->setScale(0.9f);
    // With an extra height of 101 the middle part moves down by 50, the bottom by 101 and the
    // materials by 96, while both grounds grow by 101.
    m_midNode->moveBy(0, -std::trunc(extra / 2));
    m_bottomNode->moveBy(0, -extra);
    m_mateNode->moveBy(0, 5 - extra);
    for (Node* ground : partsOf(m_leftBG, m_rightBG))
        ground->growBy(0, extra);
}

/** The effects find their places by these. */
void MateCreateView::setPrcNodeTag()
{
    int tag = 1;
    for (const Bound<Node>& slot : m_mateNodes)
        slot->setTag(tag++);
}

bool MateCreateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_midNode, m_textFlyNode, m_bottomNode, m_mateNode, m_mateBgNode5, m_popNode, m_endCrtNode,
                 m_num1Label, m_num2Label, m_needLabel, m_infoLabel, m_leftBG, m_rightBG, m_crtBtn)
        .asFamily("m_iconNode", m_iconNodes)
        .asFamily("m_flyNum", m_flyNums)
        .asFamily("m_mateListNode", m_mateListNodes)
        .asFamily("m_sprNode", m_sprNodes)
        .asFamily("m_num", m_nums)
        .asFamily("m_selectSpr", m_selectSprs)
        .asFamily("m_mateNode", m_mateNodes)
        .asFamily("m_mateName", m_mateNames)
        .asFamily("m_mplace", m_mplaces);
}

ControlHandler MateCreateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCrtBtn", &MateCreateView::onClickCrtBtn);
}

// What it shows

MateCreateView::Material MateCreateView::getMaterial(int itemId) const
{
    // Relies on countPieces having run. An id that it didn't meet in the bag is owned 0 times.
    if (m_mode == ofPieces)
    {
        const auto owned = m_ownedCounts.find(itemId);
        return {itemId, EquipmentController::getInstance()->getKind(itemId).color,
                owned == m_ownedCounts.end() ? 0 : owned->second};
    }
    ToolInfo& item = toolOf(itemId);
    return {itemId, item.color, item.getCNT()};
}

void MateCreateView::countPieces()
{
    // Each entry of the bag is one piece, so entries with the same id are added up. Kinds for
    // which isReal holds don't count as material.
    m_ownedCounts.clear();
    const auto* equipment = EquipmentController::getInstance();
    for (const auto& [uuid, id] : equipment->m_bagEquips)
        if (!equipment->getKind(id).isReal())
            ++m_ownedCounts[id];
}

/** All qualities of a material share its description. */
void MateCreateView::findChain()
{
    std::vector<int> ids;
    if (m_mode == ofPieces)
    {
        const auto* equipment = EquipmentController::getInstance();
        for (const auto& [id, kind] : equipment->m_equipInfos)
            if (kind.description == equipment->getKind(m_mateId).description)
                ids.push_back(id);
    }
    else
    {
        auto* tools = ToolController::getInstance();
        const std::string description = tools->getToolInfoById(m_mateId).des;
        for (const auto& [id, item] : tools->m_toolInfos)
            if (item.des == description)
                ids.push_back(id);
    }
    // The chain keeps the order in which the ids were met; nothing is sorted here. ccTouchEnded
    // and gotoWorkShop rely on it running from the lowest quality upward.
    m_chain.clear();
    for (const int id : ids)
        m_chain.push_back(getMaterial(id));
}

// Neither count is used, because the stock is read anew. That is why setData(m_mateId, 0, 0)
// serves as a plain refresh.
void MateCreateView::setData(int itemId, int /*count*/, int /*nextCount*/)
{
    m_mateId = itemId;
    for (const Bound<Node>& slot : m_mateNodes)
        slot->removeAllChildren();
    m_mateBgNode5->removeAllChildren();
    for (const Bound<Sprite>& highlight : m_selectSprs)
        highlight->setVisible(false);
    // Comes before getMaterial, which looks pieces up in this count.
    if (m_mode == ofPieces)
        countPieces();
    m_source = getMaterial(itemId);
    findChain();
    if (isChainShown())
        showChain();
    // For the best quality the slots stay empty but are marked as filled, so that a touch on one
    // doesn't lead off to get more.
    if (m_source.colour < bestColour)
    {
        showSlots();
        showResult();
    }
    else
        m_slotFilled.fill(true);
    showButton();
}

void MateCreateView::showChain()
{
    for (size_t i = 0; i < m_chain.size(); ++i)
    {
        const Material& each = m_chain[i];
        m_sprNodes[i]->removeAllChildren();
        addPicture(m_sprNodes[i].operator->(), each.id, each.colour, 80);
        m_nums[i]->setString(std::to_string(each.owned));
        // The highlight marks what will be made and not what is used up: with 100 chosen, 101 is
        // lit.
        m_selectSprs[i]->setVisible(each.id == m_mateId + 1);
    }
}

void MateCreateView::showSlots()
{
    for (int i = 0; i < needed; ++i)
    {
        // With 2 owned, slots 0 and 1 are filled and any further ones are open. ccTouchEnded goes
        // by the same flags.
        m_slotFilled[i] = i < m_source.owned;
        if (!m_slotFilled[i])
        {
            m_mateNodes[i]->addChild(CCLoadSprite::createSprite("Forging_jiahao.png"));
            continue;
        }
        addPicture(m_mateNodes[i].operator->(), m_mateId, m_source.colour, 100);
        // setData removed the label along with the slot's other children, so it is added again,
        // after the picture and therefore above it.
        m_mateNodes[i]->addChild(m_mateNames[i].operator->());
        m_mateNames[i]->setString(CCCommonUtils::getNameById(std::to_string(m_mateId)));
        m_mateNames[i]->setColor(getColor(m_source.colour));
    }
}

void MateCreateView::showResult()
{
    constexpr int size = 130;
    // Valid only below bestColour, which setData checks before it calls this.
    const Material result = getMaterial(m_mateId + 1);
    const std::string id = std::to_string(result.id);
    const int colour = m_source.colour + 1;
    // Index needed is the slot after those of the ingredients and holds the result. Its ground
    // goes to a node of its own, unlike in addPicture.
    m_mateNodes[needed]->addChild(CCCommonUtils::setSpriteMaxSize(
        CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::goods), size, true));
    m_mateBgNode5->addChild(CCCommonUtils::setSpriteMaxSize(
        CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(colour)), size, true));
    m_mateNodes[needed]->addChild(m_mateNames[needed].operator->());
    m_mateNames[needed]->setString(CCCommonUtils::getNameById(id));
    m_mateNames[needed]->setColor(getColor(colour));

    for (const Bound<Node>& icon : m_iconNodes)
        icon->removeAllChildren();
    addPicture(m_iconNodes[0].operator->(), m_mateId, m_source.colour, 50);
    addPicture(m_iconNodes[1].operator->(), result.id, colour, 50);
    m_num1Label->setString(std::to_string(m_source.owned));
    m_num2Label->setString(std::to_string(result.owned));
}

bool MateCreateView::canCombine() const
{
    return m_source.owned >= needed && m_source.colour < bestColour;
}

void MateCreateView::showButton()
{
    m_crtBtn->setEnabled(canCombine());
    m_crtBtn->setVisible(canCombine());
    // Below the best quality either the button or this label shows, depending on whether enough is
    // owned; at the best quality neither does.
    m_needLabel->setVisible(m_source.owned < needed && m_source.colour < bestColour);
}

Color3B MateCreateView::getColor(int colour)
{
    static constexpr Color3B colours[] = {{173, 175, 172}, {83, 151, 33},  {71, 132, 225},
                                          {112, 72, 194},  {193, 129, 72}, {205, 183, 63}};
    // A colour outside the table, a negative one included, gives black and never reads past the
    // array.
    return colour >= 0 && colour < mostColours ? colours[colour] : Color3B{0, 0, 0};
}

// Combining

/** Those of orders without an answer are spent already. */
int MateCreateView::countFree() const
{
    // Adds the presses whose order hasn't been sent yet to the orders that still wait for an
    // answer. If needed is 4 and 9 are owned, one such order leaves 5, enough for another, and two
    // leave 1.
    const int ordered =
        static_cast<int>(m_pressed.count(m_mateId)) + MaterialCreateCommand::countUnderWay(m_mateId);
    return getMaterial(m_mateId).owned - needed * ordered;
}

void MateCreateView::onClickCrtBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The button goes by all that is owned and takes no account of open orders, so a quick second
    // press has to be stopped here.
    if (countFree() < needed)
        return;
    // Noted at once, because the order leaves only after the delay and countFree has to reckon
    // with it until then.
    m_pressed.insert(m_mateId);
    playTimeline("Create");
    runAction(Sequence::create(
        VoidCallback::create(this, &MateCreateView::playStartCrtParticle), DelayTime::create(0.5f),
        ObjectCallback::create(this, &MateCreateView::startMateCrt, BoxedInt::create(m_mateId))));
}

/** The player may look at another one, and order that too, since he pressed the button. */
void MateCreateView::startMateCrt(RefObject* itemId)
{
    m_orderedId = numberIn(itemId);
    // extract takes out one entry, where erase by key would drop all equal ones, and another press
    // for the same id may still be waiting. The entry goes as the order is sent, so that it isn't
    // counted twice.
    m_pressed.extract(m_orderedId);
    removeParticle();
    EquipmentController::getInstance()->startMaterialCreate(m_orderedId, m_mode);
}

void MateCreateView::refreashData(RefObject* /*object*/)
{
    constexpr int fontSize = 23;
    // Redraws the material in view, which needn't be the one just made; the messages below go by
    // m_orderedId.
    setData(m_mateId, 0, 0);
    Action* effect = Sequence::create(VoidCallback::create(this, &MateCreateView::playEndCrtParticle),
                                      DelayTime::create(1.25f),
                                      VoidCallback::create(this, &MateCreateView::playCanCrtParticle));
    // By this tag onDataRenewed can tell that the effect is still running.
    effect->setTag(endEffect);
    runAction(effect);
    const int made = m_orderedId + 1;
    const std::string id = std::to_string(made);
    CCCommonUtils::flyUiResText(localText("111663", {CCCommonUtils::getNameById(id)}),
                                m_textFlyNode.operator->(), {0, 0}, getColor(rowOf(id)->getInt("color")),
                                FloatingTypeEnum::shortRise, fontSize);
    if (!isChainShown())
        return;
    for (size_t i = 0; i < m_chain.size(); ++i)
        if (m_chain[i].id == made)
        {
            Node* place = Node::create();
            m_flyNums[i]->addChild(place);
            CCCommonUtils::flyUiResText("+1", place, {45, 0}, {0, 255, 0}, FloatingTypeEnum::shortRise,
                                        fontSize);
        }
}

/** An order may have been carried out though its answer was lost. */
void MateCreateView::onDataRenewed(RefObject* /*object*/)
{
    setData(m_mateId, 0, 0);
    if (m_pressed.empty() && !getActionByTag(endEffect)) // else the effect of an order or its answer plays
        setParticle();
}

// Touches

bool MateCreateView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims the touch so that ccTouchEnded follows; having been registered without swallowing, it
    // leaves the touch to others as well.
    return true;
}

void MateCreateView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The chain is tried first and a hit ends the search, so the slots matter only when no link
    // was touched.
    for (size_t i = 0; isChainShown() && i < m_chain.size(); ++i)
    {
        if (!isTouchInside(m_mateListNodes[i], touch))
            continue;
        LOG_INFO("m_mateListNode[%d]", static_cast<int>(i));
        // The first link has nothing below it to be made from, so it becomes the source itself and
        // a hint appears. A touch on link 3 makes link 2 the source.
        if (i == 0)
            hint("111662");
        // What was touched becomes the result.
        setData(m_chain[i == 0 ? 0 : i - 1].id, 0, 0);
        setParticle();
        return;
    }
    for (int i = 0; i < needed; ++i)
    {
        if (!isTouchInside(m_mplaces[i], touch))
            continue;
        if (m_slotFilled[i])
            return;
        // Only an open slot gets this far. Pieces are to be had in the store, other materials from
        // the workshop.
        if (m_mode == ofPieces)
            openPanel(StoreView::create(StoreView::alwaysShop, StoreView::warItems));
        else
            gotoWorkShop(0);
        return;
    }
}

/** Which makes the lowest quality, and leads back here. From elsewhere, or before it is built, to its place
 * in the city. */
void MateCreateView::gotoWorkShop(float /*seconds*/)
{
    constexpr int workshop = FunBuildController::workshop;
    // Removing all popups may release this view, and m_chain is still read after that.
    const KeepAlive keepAlive(this);
    auto* buildings = FunBuildController::getInstance();
    ImperialScene* city = shownCity();
    // The chain must not be empty either, since front() is taken from it below.
    if (!city || !buildings->isExistBuildByTypeLv(workshop, 1) || m_chain.empty())
        return goInCity(workshop);
    // Has to come before the click on the workshop, or a panel opened by that would be removed
    // along with the others.
    PopupViewController::getInstance()->removeAllPopupView();
    city->clickWorkshop(buildings->getMaxLvBuildByType(workshop));
    if (isHD())
        city->setPxPy(-2385, -25);
    else
        city->setPxPy(-2568, -400);
    // Posted last, so that a view which the click has opened can already hear it.
    post(ToolCreateView::wantedForMaterial, m_chain.front().id);
}
