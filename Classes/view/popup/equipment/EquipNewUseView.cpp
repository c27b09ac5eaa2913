#include "view/popup/equipment/EquipNewUseView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "view/popup/equipment/EquipNewUseCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}
} // namespace

EquipNewUseView* EquipNewUseView::create(int site, int mode)
{
    return createWith<EquipNewUseView>(&EquipNewUseView::init, site, mode);
}

bool EquipNewUseView::init(int site, int mode)
{
    PopupBaseView::init();
    useSheets(this, {305, 11});
    setIsHDPanel(true);
    m_site = site;
    m_openMode = mode;
    g_equipSite = site;
    loadLayout(this, "EquipNewUseView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    addGround();
    if (!isHD())
        stretch();

    m_clipNode = CCClipNode::create(m_infoList->getContentSize());
    m_clipNode->setAnchorPoint({0, 0});
    m_infoList->addChild(m_clipNode);
    m_tabView = ListView::in(
        m_clipNode, EquipNewUseCell::getSize(false), [this] { return m_data.size(); },
        [this](int i)
        {
            return m_tabView->cell<EquipNewUseCell>(m_data[i], m_infoList.getObject(), isOpen(m_data[i]),
                                                    m_openMode);
        });
    m_tabView->setCellSizes([this](int i) { return EquipNewUseCell::getSize(isOpen(m_data[i])); });
    m_tabView->setTouchPriority(3);
    m_tabView->setPosition(0, 200);
    CCCommonUtils::setButtonTitle(m_takeOffBtn, localText("119003"));

    touchesOnStage(this, 1, Swallow::no);
    // Each entrance builds the rows anew, whatever has happened meanwhile.
    const auto observe = [this](const char* notice, auto handler)
    { observeOnStage(this, notice, handler, Missed::forget); };
    observe(EquipmentController::closeView, &EquipNewUseView::onCloseView);
    observe(LogInData::renewed, &EquipNewUseView::onDataRenewed);
    observe(EquipNewUseCell::tapped, &EquipNewUseView::onOpenUpdate);
    observe("msg.post.net.put", &EquipNewUseView::onShowWateInterface);
    observe(EquipNewUseCell::wanted, &EquipNewUseView::onPlayPutOnEquip);
    observe(EquipmentController::powerEffectShow, &EquipNewUseView::onGetShowPowerMsg);
    return true;
}

/** Mirrored tiles, so that their edges meet. */
void EquipNewUseView::addGround()
{
    constexpr const char* tile = "bg0.png";
    SpriteBatch* ground = addTileBatch(m_bgNode.operator->(), tile);
    const int height =
        std::max(1, static_cast<int>(CCLoadSprite::createSprite(tile)->getContentSize().height));
    const int rows =
        static_cast<int>(Director::shared()->getWinSize().height / static_cast<float>(height) + 2);
    for (int row = 0; row < rows; ++row)
        for (const bool isRight : {false, true})
        {
            Sprite* sprite = CCLoadSprite::createSprite(tile);
            sprite->setFlipX(isRight);
            sprite->setFlipY(row % 2 == 1);
            if (isHD())
                sprite->setScaleX(2.4f);
            sprite->setPosition(isHD() ? (isRight ? 1152.f : 384.f) : (isRight ? 480.f : 160.f),
                                static_cast<float>(-row * height - 60));
            ground->addChild(sprite);
        }
}

void EquipNewUseView::stretch()
{
    const float extra = std::trunc(getExtendHeight());
    growDownward(m_infoList, extra);
    m_shadeNode->moveBy(0, -std::trunc(extra / 2));
    m_shadeNode->growBy(0, extra);
    m_aniNode->moveBy(0, -extra);
    m_middle2Node->moveBy(0, -extra);
}

bool EquipNewUseView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_prar1Label", m_prarLabels)
        .asFamily("m_num1Label", m_numLabels)
        .MEMBERS(m_bgNode, m_middleNode, m_middle1Node, m_middle2Node, m_equipNode, m_infoList, m_iconNode,
                 m_particle, m_takeOffBtn, m_nameLabel, m_lvLabel, m_msgLabel, m_msgNode, m_noEquipLabel,
                 m_aniNode, m_playNode, m_shadeNode);
}

ControlHandler EquipNewUseView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onTakeOffClick", &EquipNewUseView::onTakeOffClick);
}

void EquipNewUseView::onEnter()
{
    PopupBaseView::onEnter();
    // Another site may have been opened above this one.
    g_equipSite = m_site;
    refresh();
    rebuild();
}

void EquipNewUseView::onExit()
{
    m_waitInterface.remove();
    PopupBaseView::onExit();
}

bool EquipNewUseView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !isTouchInside(m_infoList, touch);
}

// What it shows

void EquipNewUseView::refresh()
{
    static constexpr const char* names[] = {"119014", "119015", "119016", "119017",
                                            "119018", "119019", "111664"};
    if (m_site < 0 || m_site > EquipmentInfo::crystalSite)
        return;
    const std::string site = localText(names[m_site]);
    setTitleName(site);
    m_noEquipLabel->setString(localText("119042", {site}));
}

void EquipNewUseView::rebuild()
{
    generateData();
    m_tabView->reloadData();
    onPlayDropTable();
}

/** The answer to an order that is under way rebuilds the list by itself. */
void EquipNewUseView::onDataRenewed(RefObject* /*object*/)
{
    if (m_waitInterface.isShown())
        return;
    const auto open = m_openUuids;
    generateData();
    m_openUuids = open;
    m_tabView->reloadInPlace();
}

void EquipNewUseView::generateData()
{
    m_waitInterface.remove();
    loadSheets({305});
    m_playNode->removeAllChildren();
    m_iconNode->removeAllChildren();
    g_onEquipUuid = equipment()->FindOnEquipBySite(m_site);
    m_data = equipment()->FindEquipmentsByType(m_site);
    m_openUuids.clear();
    if (m_openMode == EquipNewUseCell::toWear)
        m_data.emplace_back();
    clearProperties(m_prarLabels, m_numLabels);
    m_msgNode->setVisible(g_onEquipUuid.empty());
    m_equipNode->setVisible(!g_onEquipUuid.empty());
    if (!g_onEquipUuid.empty())
        showWorn();
}

void EquipNewUseView::showWorn()
{
    const EquipmentInfo& piece = equipment()->getPiece(g_onEquipUuid);
    const int size = byScreen(90, 180);
    addPiece(m_iconNode, piece, size, size);
    if (m_site == EquipmentInfo::crystalSite)
        showCrystalSparkle(m_particle.operator->(), piece.color, byScreen(2.3f, 4.3f));
    m_nameLabel->setString(localText(piece.name));
    m_lvLabel->setString(levelOf(piece));
    showProperties(piece, m_prarLabels, m_numLabels);
}

// The list

void EquipNewUseView::toggle(const std::string& uuid)
{
    if (!m_openUuids.insert(uuid).second)
        m_openUuids.erase(uuid);
    m_tabView->reloadInPlace();
}

void EquipNewUseView::onOpenUpdate(RefObject* uuid)
{
    const std::string row = textIn(uuid);
    if (uuid && std::ranges::find(m_data, row) != m_data.end())
        toggle(row);
}

/** The list drops in; it takes no touch meanwhile. */
void EquipNewUseView::onPlayDropTable()
{
    g_equipReady = false;
    m_tabView->stopAllActions();
    m_tabView->runAction(Sequence::create(MoveTo::create(0, {0, 500}), MoveTo::create(0.3f, {0, 0}),
                                          VoidCallback::create(this, &EquipNewUseView::onDropEnd)));
}

void EquipNewUseView::onDropEnd()
{
    g_equipReady = true;
    scheduleOnce(&EquipNewUseView::onDelayTfunc, 0.3f);
}

/** The first piece opens by itself. */
void EquipNewUseView::onDelayTfunc(float /*seconds*/)
{
    if (m_data.size() > 1)
        toggle(m_data.front());
}

// Taking off and putting on

void EquipNewUseView::onShowWateInterface(RefObject* /*object*/)
{
    m_waitInterface.showOn(m_shadeNode, 0);
}

void EquipNewUseView::onTakeOffClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!g_equipReady || g_onEquipUuid.empty())
        return;
    onShowWateInterface(nullptr);
    equipment()->startTakeOffEquipment(g_onEquipUuid);
}

void EquipNewUseView::onPlayPutOnEquip(RefObject* wish)
{
    const auto* wanted = dynamic_cast<ValueDict*>(wish);
    if (!wanted)
        return;
    g_equipReady = false;
    m_putOnUuid = wanted->getText("uuid");
    // The places are those of the screen.
    Node* ground = m_playNode->getParent();
    const auto placeOf = [&](const Point& onScreen)
    { return ground ? ground->convertToNodeSpace(onScreen) : onScreen; };
    const Point start(static_cast<float>(wanted->getInt("ptx")), static_cast<float>(wanted->getInt("pty")));
    const Point centre = placeOf(Director::shared()->getWinCentre());
    const Point target = placeOf(m_iconNode->getParent()->convertToWorldSpace(m_iconNode->getPosition()));

    const EquipmentInfo& piece = equipment()->getPiece(m_putOnUuid);
    m_playNode->stopAllActions();
    m_playNode->removeAllChildren();
    m_playNode->setPosition(placeOf(start));
    loadSheets({305});
    Sprite* box = CCLoadSprite::createSprite("Lord_icon_box.png");
    box->setScale(byScreen(1.1f, 2.2f));
    m_playNode->addChild(box);
    addPiece(m_playNode, piece, 0, byScreen(100, 200));
    const auto glide = [](ActionInterval* way) { return EaseExponentialInOut::create(way); };
    m_playNode->runAction(Sequence::create(
        VoidCallback::create(this, &EquipNewUseView::onPostPutOn),
        Spawn::create(glide(MoveTo::create(0.5f, centre)), glide(ScaleTo::create(0.5f, 1.5f))),
        DelayTime::create(0.3f), Spawn::create(MoveTo::create(0.2f, target), ScaleTo::create(0.2f, 0.8f)),
        VoidCallback::create(this, &EquipNewUseView::onPlayParticle), ScaleTo::create(0.1f, 1),
        ScaleTo::create(0.1f, 0.85f), ScaleTo::create(0.1f, 0.9f), DelayTime::create(0.3f)));
}

/** The request leaves at once, while the piece still flies. */
void EquipNewUseView::onPostPutOn()
{
    g_equipReady = true;
    m_playNode->setScale(byScreen(0.9f, 1.8f));
    if (m_putOnUuid.empty())
        return;
    onShowWateInterface(nullptr);
    if (!equipment()->startPutOnEquipment(m_putOnUuid, g_onEquipUuid))
        m_waitInterface.remove();
}

void EquipNewUseView::onPlayParticle()
{
    Node* burst = Node::create();
    m_playNode->addChild(burst, -1);
    for (int number = 1; number <= 8; ++number)
        if (Node* particle = ParticleController::createParticle("ScienceOut_" + std::to_string(number)))
        {
            particle->setScale(byScreen(1.2f, 2.4f));
            burst->addChild(particle);
        }
    SoundController::sharedSound()->playEffects("ui_putonequipment");
}

/** After every answer; the flight needs the time. */
void EquipNewUseView::onCloseView(RefObject* /*object*/)
{
    scheduleOnce(&EquipNewUseView::onDelayWearfunc, 1.5f);
}

void EquipNewUseView::onDelayWearfunc(float /*seconds*/)
{
    rebuild();
}

void EquipNewUseView::onGetShowPowerMsg(RefObject* change)
{
    runAction(Sequence::create(DelayTime::create(0.6f),
                               ObjectCallback::create(this, &EquipNewUseView::showPowerEffect, change)));
}

void EquipNewUseView::showPowerEffect(RefObject* change)
{
    if (const auto* value = dynamic_cast<BoxedDouble*>(change))
        UIComponent::getInstance()->showFlyCBViewPower(static_cast<int>(value->getValue()));
}
