/*
 * Asks for a tile and a kingdom and sends the map there. The boxes start with the last journey
 * kept in `WorldController`, where -1 stands for none, or else with what the screen shows now.
 * Coordinates are clamped when a box is left and checked again on the button, which also refuses
 * an unknown kingdom. An accepted journey is written back to the controller, so the next opening
 * starts from it.
 */
#include "scene/world/MoveToView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "scene/world/TileActions.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int largestCoordinate = WorldController::kingdomSide - 1;
constexpr float padCaptionWidth = 220;

int numberIn(const EditBox* box)
{
    return wholeOf(box->getText());
}

// With a last value of 250 the box shows 250, and with -1 it takes the text of the label on the
// main screen.
std::string lastOrShown(int last, const Bound<CCLabelQJ>& shown)
{
    return last == -1 ? shown->getString() : std::to_string(last);
}

// The player's own kingdom is asked for separately, so it is accepted even if the list doesn't
// hold it.
bool isKnownKingdom(int id)
{
    const auto& kingdoms = WorldController::getInstance()->serverList;
    return id == player().serverId || std::ranges::find(kingdoms, id, &ServerListInfo::id) != kingdoms.end();
}
} // namespace

MoveToView* MoveToView::create()
{
    return createWith<MoveToView>(&MoveToView::init);
}

bool MoveToView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {502, 306});
    // Binds the labels and nodes, so everything below that uses them has to come after it.
    loadLayout(this, "MoveToView");
    m_input->setString(localText("108528"));
    m_xLabel->setString(localText("108529"));
    m_yLabel->setString(localText("108530"));
    CCCommonUtils::setButtonTitle(m_GotoBtn, localText("119069"));

    const WorldController* world = WorldController::getInstance();
    const UIComponent* hud = UIComponent::getInstance();
    m_xInput = addInput(m_xNode, lastOrShown(world->gotoX, hud->m_xCoordText));
    m_yInput = addInput(m_yNode, lastOrShown(world->gotoY, hud->m_yCoordText));
    addKingdomInput();

    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_touchNode, touch))
                closeSelf();
        });
    return true;
}

// Four digits at most, so no box can hold more than 9999. The view is the delegate of all three
// boxes, and the handlers tell them apart by pointer.
EditBox* MoveToView::addInput(const Bound<Node>& holder, const std::string& text)
{
    const Size size = holder->getContentSize();
    EditBox* box = EditBox::create(size, CCLoadSprite::createScale9Sprite("01_24.png"));
    box->setFontColor({96, 93, 91});
    box->setMaxLength(4);
    box->setInputMode(EditBox::modeDigits);
    box->setReturnType(EditBox::returnDone);
    box->setDelegate(this);
    box->setText(text);
    box->setPosition(size.width / 2, size.height / 2);
    holder->addChild(box);
    return box;
}

void MoveToView::addKingdomInput()
{
    const bool isFighting = GlobalData::shared()->crossKingdomFight;
    const int shown = player().currentServerId;
    const int last = WorldController::getInstance()->gotoServerId;
    // During a fight between kingdoms the last journey is ignored: with a last kingdom of 12 and 7
    // on the screen the box shows 7, otherwise 12.
    m_kingdomInput = addInput(m_zNode, std::to_string(last == -1 || isFighting ? shown : last));

    m_kingdom1->setString(localText("108755"));
    fitLabelWidth(m_kingdom1, byScreen(110, padCaptionWidth));

    // There is no way from a battlefield to another kingdom.
    if (isFighting && shown > lastOrdinaryKingdom)
    {
        m_kingdom1->setAnchorPoint({0.5f, 0.5f});
        m_kingdom1->setPositionX(0);
        m_kingdom1->setString(localText("138038"));
        // The box is hidden but keeps its text, because keyPressedBtnGoto() still reads the
        // kingdom from it.
        m_kingdomInput->setVisible(false);
        m_kingdomInput->setEnabled(false);
    }
}

// Bindings

bool MoveToView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_input, m_xLabel, m_yLabel, m_kingdom1, m_xNode, m_yNode, m_zNode, m_hintText,
                 m_GotoBtn);
}

ControlHandler MoveToView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnGoto", &MoveToView::keyPressedBtnGoto);
}

// Handlers

void MoveToView::editBoxEditingDidBegin(EditBox* box)
{
    box->setText("");
}

void MoveToView::editBoxReturn(EditBox* box)
{
    const int typed = numberIn(box);
    const int onMap = std::clamp(typed, 0, largestCoordinate);
    // Kingdom numbers are no coordinates and stay as typed. A coordinate is rewritten only if the
    // clamping has changed it.
    if (box != m_kingdomInput && typed != onMap)
        box->setText(std::to_string(onMap));
}

void MoveToView::keyPressedBtnGoto(RefObject* /*sender*/, unsigned /*event*/)
{
    WorldController* world = WorldController::getInstance();
    const int x = numberIn(m_xInput);
    const int y = numberIn(m_yInput);
    const int kingdom = numberIn(m_kingdomInput);
    // The clamping knows only the side of an ordinary kingdom, so the limits of the current map
    // are checked here. A tile outside ends the press without a message.
    if (x < 0 || x >= WorldController::getMapXByType(world->currentMapType) || y < 0 ||
        y >= WorldController::getMapYByType(world->currentMapType))
        return;
    if (!isKnownKingdom(kingdom))
        return m_hintText->setString(localText("108757"));

    // Keeps the view alive to the end of the handler, as closeSelf() is still called on it after
    // the map has been sent off.
    const KeepAlive keepAlive(this);
    // A second press while the view closes must not start another journey.
    m_GotoBtn->setEnabled(false);
    world->gotoX = x;
    world->gotoY = y;
    world->gotoServerId = kingdom;
    if (WorldMapView* map = WorldMapView::instance())
        map->gotoTilePoint(Point(x, y), kingdom, false);
    closeSelf();
}
