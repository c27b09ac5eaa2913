#include "view/popup/equipment/EquipNewUseCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/equipment/LongJingStoreView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

int g_equipSite = 0;
bool g_equipReady = false;
std::string g_onEquipUuid;

static std::string siteName()
{
    constexpr int firstName = 119014;
    return g_equipSite >= 0 && g_equipSite < EquipmentInfo::crystalSite
               ? localText(std::to_string(firstName + g_equipSite))
               : "";
}

static const EquipmentInfo& pieceOf(const std::string& uuid)
{
    return EquipmentController::getInstance()->getPiece(uuid);
}

EquipNewUseCell* EquipNewUseCell::create(const std::string& uuid, Node* parentNode, bool isOpen, int mode)
{
    return createWith<EquipNewUseCell>(&EquipNewUseCell::init, uuid, parentNode, isOpen, mode);
}

Size EquipNewUseCell::getSize(bool isOpen)
{
    if (isHD())
        return {1488, isOpen ? 672.f : 432.f};
    return {620, isOpen ? 280.f : 180.f};
}

bool EquipNewUseCell::init(const std::string& uuid, Node* parentNode, bool isOpen, int mode)
{
    useSheets(this, {305});
    CCBLoadFile("EquipNewUseCell", this, this);
    CCCommonUtils::setButtonTitle(m_putOnBtn, localText("119002"));
    CCCommonUtils::setButtonTitle(m_gotoBtn, localText("119069"));
    m_gotoLabel->setString(g_equipSite == EquipmentInfo::crystalSite ? localText("111653")
                                                                     : localText("119058", {siteName()}));
    setData(uuid, parentNode, isOpen, mode);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool EquipNewUseCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_prar1Label", m_prarLabels)
        .asFamily("m_num1Label", m_numLabels)
        .MEMBERS(m_putOnBtn, m_picNode, m_particle, m_nameLabel, m_lvLabel, m_msgLabel, m_cannotEquipLabel,
                 m_touchNode, m_mainNode, m_msgNode, m_bottomNode, m_desLabel, m_gotoBtn, m_equipNode,
                 m_gotoNode, m_gotoLabel);
}

ControlHandler EquipNewUseCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPutOnClick", &EquipNewUseCell::onPutOnClick)
        .does("onGoToClick", &EquipNewUseCell::onGoToClick);
}

// What it shows

void EquipNewUseCell::setData(const std::string& uuid, Node* parentNode, bool isOpen, int mode)
{
    m_uuid = uuid;
    m_parentNode = parentNode;
    m_openMode = mode;
    const bool isPiece = !uuid.empty();
    clearProperties(m_prarLabels, m_numLabels);
    setContentSize(getSize(isPiece && isOpen));
    m_mainNode->setVisible(true);
    m_mainNode->setPositionY(isPiece && isOpen ? 136 : 28);
    m_msgNode->setVisible(isPiece && isOpen);
    m_bottomNode->setVisible(true);
    m_equipNode->setVisible(isPiece);
    m_gotoNode->setVisible(!isPiece);
    m_gotoBtn->setVisible(!isPiece);
    if (isPiece)
        showPiece();
    if (isPiece && isOpen)
        showDetails();
    if (mode == toGoBack)
        CCCommonUtils::setButtonTitle(m_putOnBtn, "fanhui");
}

void EquipNewUseCell::showPiece()
{
    const EquipmentInfo& piece = pieceOf(m_uuid);
    m_picNode->removeAllChildren();
    addPiece(m_picNode, piece, 0, 100);
    if (piece.site == EquipmentInfo::crystalSite)
        showCrystalSparkle(m_particle.operator->(), piece.color, 2.3f);
    m_nameLabel->setString(localText(piece.name));
    m_lvLabel->setString(levelOf(piece));
    m_putOnBtn->setVisible(piece.isReal());
    m_cannotEquipLabel->setVisible(!piece.isReal());
    m_cannotEquipLabel->setString(localText("119075"));
}

void EquipNewUseCell::showDetails()
{
    const EquipmentInfo& piece = pieceOf(m_uuid);
    m_desLabel->setVisible(!piece.isReal());
    if (!piece.isReal())
    {
        m_prarLabels[0]->setString(localText("108730"));
        m_desLabel->setString(localText(piece.description));
        return;
    }
    showProperties(piece, m_prarLabels, m_numLabels);
    for (const Bound<CCLabelQJ>& name : m_prarLabels)
        name->setMaxScaleXByWidth(320);
}

// Touches

bool EquipNewUseCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return g_equipReady && isTouchInside(m_parentNode.get(), touch) && isTouchInside(m_touchNode, touch);
}

void EquipNewUseCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTap(touch, 10) && !isTouchInside(m_putOnBtn, touch) && !m_uuid.empty())
        post(tapped, m_uuid);
}

void EquipNewUseCell::onPutOnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!g_equipReady)
        return;
    if (m_openMode != toWear)
    {
        PopupViewController::getInstance()->goBackPopupView();
        return;
    }
    const EquipmentInfo& piece = pieceOf(m_uuid);
    if (player().level < piece.level)
    {
        YesNoDialog::show(localText("119040"));
        return;
    }
    const Point place = m_picNode->getParent()->convertToWorldSpace(m_picNode->getPosition());
    ValueDict* wish = ValueDict::create();
    wish->set("ptx", std::string(CC_ITOA(static_cast<double>(place.x))));
    wish->set("pty", std::string(CC_ITOA(static_cast<double>(place.y))));
    wish->set("uuid", m_uuid);
    post(wanted, wish);
    UserDefaults::shared()->setBool("user_had_equip_" + std::to_string(piece.site), true);
}

// Where more can be had

void EquipNewUseCell::onGoToClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!g_equipReady)
        return;
    m_qid = QueueController::getInstance()->getCanRecQidByType(QueueInfo::forging);
    if (m_qid == QueueController::noQueue)
        openSource();
    else
        YesNoDialog::show(localText("119060"), VoidCallback::create(this, &EquipNewUseCell::onHavestEquip));
}

void EquipNewUseCell::openSource()
{
    auto* popups = PopupViewController::getInstance();
    if (g_equipSite >= EquipmentInfo::crystalSite)
        popups->addPopupInView(LongJingStoreView::create(0, 1));
    else if (FunBuildController::getInstance()->isExistBuildByTypeLv(FunBuildController::forge, 1))
        popups->addPopupInView(EquipmentListView::create(g_equipSite));
    else
        goInCity(FunBuildController::forge);
}

/** The reply ends the forge's work. */
void EquipNewUseCell::onHavestEquip()
{
    QueueController::getInstance()->autoHavestEquip(m_qid, 0);
}
