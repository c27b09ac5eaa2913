/*
 * Shows a single piece of equipment in one of three forms: an owned piece by uuid, a kind by item
 * id, or pieces that serve as material with their counts. load does the common setup and sets the
 * form, which getShown and the buttons then go by. The buttons put on, take off, combine or break
 * down. An order to break down leaves the panel open and waiting until a notification tells of its
 * success or failure.
 */
#include "view/popup/equipment/EquipInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipBreakItemView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int bestColour = 5;

EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}
} // namespace

EquipInfoView* EquipInfoView::create(const std::string& uuid)
{
    return createWith<EquipInfoView>(&EquipInfoView::init, uuid);
}

EquipInfoView* EquipInfoView::createWithBrokenEquip(int itemId, int pieceCount, int nextPieceCount)
{
    return createWith<EquipInfoView>(&EquipInfoView::initWithBrokenEquip, itemId, pieceCount, nextPieceCount);
}

EquipInfoView* EquipInfoView::createWithEquipId(int itemId)
{
    return createWith<EquipInfoView>(&EquipInfoView::initWithEquipId, itemId);
}

// Must come first in each init: getShown needs m_openType and the texts need the bound labels.
bool EquipInfoView::load(Form form)
{
    useSheets(this, {11, 7});
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "EquipInfoView", Director::shared()->getWinSize());
    m_openType = form;
    m_nameLabel->setString(localText("119051"));
    closeBeside(this, m_touchNode);
    // Delivers the gains of a breakdown, after which the panel closes; the failure below only ends
    // the waiting.
    observeOnStage(this, EquipmentController::bagShowDes, &EquipInfoView::refreashData);
    observeOnStage(this, EquipmentController::breakFailed, &EquipInfoView::stopWaiting);
    observeOnStage(this, LogInData::renewed, &EquipInfoView::onDataRenewed, Missed::forget);
    return true;
}

bool EquipInfoView::init(const std::string& uuid)
{
    if (!load(Form::owned))
        return false;
    setData(uuid);
    return true;
}

bool EquipInfoView::initWithEquipId(int itemId)
{
    if (!load(Form::kind))
        return false;
    setDataByEquipId(itemId);
    setTitleName("");
    return true;
}

bool EquipInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_info1Label", m_infoLabels)
        .asFamily("m_num1Label", m_numLabels)
        .MEMBERS(m_mateBtn, m_destroyBtn, m_touchNode, m_picNode, m_particle, m_nodeEndLine, m_nameLabel,
                 m_name1Label, m_desLabel, m_msg1Label, m_msg2Label);
}

ControlHandler EquipInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickMateBtn", &EquipInfoView::onClickMateBtn)
        .does("onClickDestroyBtn", &EquipInfoView::onClickDestroyBtn);
}

// A piece, or a kind

const EquipmentInfo& EquipInfoView::getShown() const
{
    // An owned piece is looked up by uuid, both other forms by item id, so the uuid or id must be
    // set before this is called.
    return m_openType == Form::owned ? equipment()->getPiece(m_uuid) : equipment()->getKind(m_itemId);
}

void EquipInfoView::setData(const std::string& uuid)
{
    m_uuid = uuid;
    const EquipmentInfo& piece = getShown();
    m_itemId = piece.id;
    // Remembers what is worn at the site now, so that onClickMateBtn still takes off or puts on as
    // decided at this point.
    m_wornUuid = equipment()->FindOnEquipBySite(piece.site);
    m_msg1Label->setVisible(false);
    const bool isWorn = equipment()->m_wornEquips.contains(uuid);
    // A worn piece cannot be broken down from here, so its one button moves to the middle.
    m_destroyBtn->setVisible(!isWorn);
    if (isWorn)
        centreButton("119003");
    else
        CCCommonUtils::setButtonTitle(m_mateBtn, localText("119002"));
    showPiece();
    const bool isCrystal = piece.site == EquipmentInfo::crystalSite;
    if (isCrystal)
        showCrystalSparkle(m_particle.operator->(), piece.color, byScreen(2.3f, 4.5f));
    CCCommonUtils::setButtonTitle(m_destroyBtn, localText(isCrystal ? "111658" : "119052"));
}

void EquipInfoView::setDataByEquipId(int itemId)
{
    m_itemId = itemId;
    m_msg1Label->setVisible(false);
    m_destroyBtn->setVisible(false);
    centreButton("110031");
    showPiece();
}

void EquipInfoView::centreButton(const std::string& title)
{
    CCCommonUtils::setButtonTitle(m_mateBtn, localText(title));
    m_mateBtn->setPreferredSize(byScreen(Size(244, 80), Size(260, 80)));
    // Outside HD the height is fixed, in HD it follows the hidden destroy button.
    m_mateBtn->setPosition(0, isHD() ? m_destroyBtn->getPositionY() : -270);
}

void EquipInfoView::showPiece()
{
    const EquipmentInfo& piece = getShown();
    m_name1Label->setString(localText(piece.name) + "   " + levelOf(piece));
    if (!isHD())
        m_nodeEndLine->setPositionY(-209);
    // A real piece lists its properties, one that is not real shows its description instead.
    m_desLabel->setVisible(!piece.isReal());
    if (piece.isReal())
    {
        m_msg2Label->setString(localText("119056"));
        showProperties(piece, m_infoLabels, m_numLabels);
    }
    else
        m_desLabel->setString(localText(piece.description));
    showPicture(byScreen(100, 200));
}

void EquipInfoView::showPicture(int iconSize)
{
    addPiece(m_picNode, getShown(), byScreen(100, 200), iconSize);
}

// Pieces that are only material

bool EquipInfoView::initWithBrokenEquip(int itemId, int pieceCount, int nextPieceCount)
{
    if (!load(Form::material))
        return false;
    // getShown reads the id in this form, so it is set before the first use below.
    m_itemId = itemId;
    m_pieceCount = pieceCount;
    m_nextPieceCount = nextPieceCount;
    const EquipmentInfo& kind = getShown();
    m_name1Label->setString(localText(kind.name));
    m_msg1Label->setFontSize(byScreen(20, 40));
    m_msg2Label->setString(localText("108730"));
    m_desLabel->setVisible(true);
    m_desLabel->setString(localText(kind.description));
    m_nodeEndLine->setPositionY(-180);
    m_msg1Label->setPositionY(-220);
    showPicture(100);
    placeMaterialButtons();
    // Comes after the placing, since the grey cover copies the position of the button.
    showWhetherCombinable();
    return true;
}

void EquipInfoView::placeMaterialButtons()
{
    CCCommonUtils::setButtonTitle(m_mateBtn, localText("119028"));
    CCCommonUtils::setButtonTitle(m_destroyBtn, localText("119052"));
    for (const auto& button : {m_destroyBtn, m_mateBtn})
        button->setPreferredSize({200, 80});
    m_destroyBtn->setPosition(byScreen(Point(-120, -283), Point(-180, -480)));
    m_mateBtn->setPosition(byScreen(Point(120, -283), Point(180, -480)));
    if (isHD())
        m_desLabel->setPositionY(-200);
}

void EquipInfoView::showWhetherCombinable()
{
    const bool isBest = getShown().color == bestColour;
    // The best colour cannot be combined further, whatever the count: colour 5 with 3 pieces gives
    // the text 121987, colour 2 with 0 pieces gives 119080.
    const bool canCombine = !isBest && m_pieceCount > 0;
    m_mateBtn->setEnabled(canCombine);
    m_msg1Label->setVisible(!canCombine);
    m_msg1Label->setString(localText(isBest ? "121987" : "119080"));
    if (canCombine || !m_mateBtn->getParent())
        return;

    // A disabled button is covered with a grey picture and a grey title of its own.
    const Size size = byScreen(Size(195, 78), Size(390, 145));
    Sprite* cover = CCLoadSprite::createSprite("btn_01.png");
    const Size own = cover->getContentSize();
    // A picture 130 wide becomes 195 wide by a factor of 1.5, and one without a size is left alone
    // to avoid a division by zero.
    if (own.width > 0 && own.height > 0)
        cover->setScale(size.width / own.width, size.height / own.height);
    CCCommonUtils::setSpriteGray(cover, true);
    CCLabelQJ* title = CCLabelQJ::create(localText("119028"), byScreen(20, 40));
    title->setColor({166, 166, 166});
    title->setAnchorPoint({0.5f, 0.5f});
    // The title is added last so that it lies on top of the cover.
    for (Node* node : std::initializer_list<Node*>{cover, title})
    {
        node->setPosition(m_mateBtn->getPosition());
        m_mateBtn->getParent()->addChild(node);
    }
}

// What can be done with it

/** Its order may have been carried out although the line was lost before the answer. */
bool EquipInfoView::isGone() const
{
    // An id of 0 stands for a piece that is no longer found under its uuid. The other forms are
    // never gone, as they show a kind.
    return m_openType == Form::owned && getShown().id == 0;
}

void EquipInfoView::onClickMateBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Opening another panel or closing this one may drop the last reference while the method still
    // runs.
    const KeepAlive keepAlive(this);
    if (isGone())
    {
        closeSelf();
        return;
    }
    // A kind matches neither branch, so its button only closes the panel.
    if (m_openType == Form::material)
    {
        post(EquipmentBagView::openedFromWorkshop, 0);
        openPanel(MateCreateView::create(m_itemId, MateCreateView::ofPieces, m_pieceCount, m_nextPieceCount));
    }
    else if (m_openType == Form::owned)
    {
        // Another piece may have been put on since this opened.
        if (m_uuid == m_wornUuid)
            equipment()->startTakeOffEquipment(m_uuid);
        else
            equipment()->startPutOnEquipment(m_uuid, equipment()->FindOnEquipBySite(getShown().site));
    }
    closeSelf();
}

void EquipInfoView::onClickDestroyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isGone())
    {
        closeSelf();
        return;
    }
    const EquipmentInfo& piece = getShown();
    // A crystal is sold for its cost, everything else is broken down, so text and follow-up
    // differ.
    YesNoDialog* question =
        piece.site == EquipmentInfo::crystalSite
            ? YesNoDialog::show(localText("111657", {localText(piece.name), piece.cost}),
                                VoidCallback::create(this, &EquipInfoView::onYesDestroyLongEquip))
            : YesNoDialog::show(
                  localText("119053", {std::to_string(piece.break_down), std::to_string(piece.break_up),
                                       CCCommonUtils::getColorName(piece.color)}),
                  VoidCallback::create(this, &EquipInfoView::onYesDestroy));
    // The piece can vanish while the question is open, so the question gets a test for whether it
    // still makes sense.
    question->about([this] { return !isGone(); });
}

void EquipInfoView::onYesDestroy()
{
    if (m_openType == Form::material)
    {
        const auto& bag = equipment()->m_bagEquips;
        // Material is known by item id only, so the first bag entry of that kind gives the uuid.
        // Without one the uuid is empty and no order is sent.
        const auto piece = std::ranges::find(bag, m_itemId, [](const auto& entry) { return entry.second; });
        m_uuid = piece == bag.end() ? "" : piece->first;
    }
    if (m_uuid.empty())
        return;
    // Set before the order goes out: while it is true, onDataRenewed leaves the panel open even if
    // the piece is gone, so that the gains can still be shown.
    m_isBreaking = true;
    m_waitInterface.showOn(m_destroyBtn);
    equipment()->startDesEquipment(m_uuid);
}

void EquipInfoView::onYesDestroyLongEquip()
{
    if (m_uuid.empty())
        return;
    m_isBreaking = true;
    m_waitInterface.showOn(m_destroyBtn);
    equipment()->startSellLongEquipment(m_uuid);
}

void EquipInfoView::stopWaiting(RefObject* /*object*/)
{
    m_isBreaking = false;
    m_waitInterface.remove();
}

/** The answer to an order may be lost, but then the piece is gone all the same. */
void EquipInfoView::onDataRenewed(RefObject* /*object*/)
{
    if (!m_isBreaking && isGone())
        closeSelf();
}

void EquipInfoView::refreashData(RefObject* gains)
{
    // The panel is closed before the gains are opened, and closing may drop its last reference.
    // Without gains no second popup follows.
    const KeepAlive keepAlive(this);
    stopWaiting(nullptr);
    closeSelf();
    if (gains)
        openPopup(EquipBreakItemView::create(textIn(gains)));
}

// Touches: those on the panel are its buttons'.
