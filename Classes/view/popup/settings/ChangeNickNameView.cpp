/*
 * Lets the player type a new name, has the server check it and then renames with an item or for
 * gold. A scheduled method notices each change of the text and sends it; the answer sets the byte
 * limit and the taken flag, from which the verdict and the button's state are worked out. The
 * rename sets m_isRenaming, which holds the price and the button still until the answered notice
 * clears it. Item changes refresh the price through the same method that init calls.
 */
#include "view/popup/settings/ChangeNickNameView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ItemId.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int longestName = 16;
// This length is itself refused: two bytes are too few, three will do.
constexpr size_t tooShort = 2;
constexpr Color3B statusColour{219, 238, 244};
constexpr Color3B refusalColour{255, 0, 0};

int price()
{
    return CCCommonUtils::getGoldBuyItem(std::to_string(ItemId::nameScroll));
}

bool hasItem()
{
    return toolOf(ItemId::nameScroll).getCNT() > 0;
}
} // namespace

/** The item is found by its kind. */
ChangeNickNameView* ChangeNickNameView::create()
{
    return createWith<ChangeNickNameView>(&ChangeNickNameView::init);
}

bool ChangeNickNameView::init()
{
    PopupBaseView::init();
    useSheets(this, {502});
    setModelLayerOpacity(220);
    setIsHDPanel(true);
    loadLayout(this, "ChangeNickName", Director::shared()->getWinSize());
    m_nameLabel->setString(localText("105220"));
    addField();
    // Stands until the first answer of the server, which may allow more bytes.
    m_byteLimit = longestName;
    showLeft(longestName);
    // Stays off until showVerdict has accepted a name.
    m_okBtn->setEnabled(false);
    showPrice(nullptr);
    schedule(&ChangeNickNameView::chechNameFun);
    observeOnStage(this, InputFieldMultiLine::closed, &ChangeNickNameView::onInputFieldCloseEvent,
                   Missed::forget);
    observeOnStage(this, ChangeNickNameCommand::answered, &ChangeNickNameView::resetBtnState);
    observeOnStage(this, ToolController::toolChange, &ChangeNickNameView::showPrice);
    closeBeside(this, m_bg);
    return true;
}

void ChangeNickNameView::addField()
{
    m_field = InputFieldMultiLine::create(m_nameNode->getContentSize(), "UI_chat_text.png", byScreen(30, 80));
    m_field->setAddH(5);
    m_field->setAnchorPoint({0, 0});
    // A first limit only, as checkSuccess sets a new one with each answer.
    m_field->setMaxChars(longestName);
    m_field->setLineNumber(1);
    m_field->setOnlySingleLine(true);
    m_field->setFontColor({224, 208, 186});
    m_field->setSwallowsTouches(true);
    m_field->setMoveFlag(true);
    m_field->setTouchPriority(0);
    m_field->setcalCharLen(true);
    m_field->setPlaceHolder(localText("105214"));
    m_nameNode->addChild(m_field);
}

/** None with a scroll. While the server is asked, what this name costs stays. */
void ChangeNickNameView::showPrice(RefObject* /*object*/)
{
    if (m_isRenaming)
        return;
    // With an item the button carries its own title; without one that title is empty, and the
    // text, price and icon are shown in its place.
    const bool isForGold = !hasItem();
    CCCommonUtils::setButtonTitle(m_okBtn, isForGold ? "" : localText("105221"));
    m_btnText->setString(localText("101263"));
    m_goldNum->setString(CC_ITOA(price()));
    CCCommonUtils::setNodeShow(isForGold, 3, m_btnText.getObject(), m_goldNum.getObject(),
                               m_goldIcon.getObject());
}

bool ChangeNickNameView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_okBtn, m_nameLabel, m_msgLabel, m_nameNode, m_nameOkNode, m_bg, m_btnText, m_goldNum,
                 m_goldIcon);
}

ControlHandler ChangeNickNameView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onOkBtnClick", &ChangeNickNameView::onOkBtnClick);
}

// Whether the name will do

void ChangeNickNameView::chechNameFun(float /*seconds*/)
{
    const std::string name = m_field->getText();
    // Both start empty, so nothing is sent before the player types. A name is also not sent again
    // while it stays the same, even if no answer came.
    if (name == m_sentName)
        return;
    showLeft(m_byteLimit - static_cast<int>(name.size()));
    m_sentName = name;
    auto* command = new CheckNickNameCommand(name);
    command->setCallback(ObjectCallback::create(this, &ChangeNickNameView::checkSuccess));
    command->sendAndRelease();
    LOG_INFO("send name=%s", name.c_str());
}

/** Without an answer only the rules of this view hold; the rename itself still asks the server. */
void ChangeNickNameView::checkSuccess(RefObject* result)
{
    auto* net = dynamic_cast<NetResult*>(result);
    const ValueDict* answer = CCCommonUtils::castDict(net ? net->getData() : nullptr);
    // The server may count fewer than there are bytes.
    const int left = std::max(longestName - answer->getInt("length"), 0);
    showLeft(left);
    m_msgLabel->setVisible(true);
    // Turns the server's count back into bytes. If it counts 4 for a text of 10 bytes, 16 - 4 = 12
    // are left and the limit becomes 10 + 12 = 22, so showLeft arrives at the same 12 later.
    m_byteLimit = static_cast<int>(m_field->getText().size()) + left;
    m_field->setMaxChars(m_byteLimit);
    m_isTaken = answer->getInt("exist") == -1;
    // The verdict is worked out from the limit and the taken flag, so both must be set before this
    // call.
    onInputFieldCloseEvent(nullptr);
}

void ChangeNickNameView::onInputFieldCloseEvent(RefObject* /*object*/)
{
    const std::string name = m_field->getText();
    const int length = static_cast<int>(name.size());
    if (name.empty())
        m_field->setPlaceHolder(localText("105214"));
    // The first rule that fits gives the message: "(a" is refused for its bracket, not for its
    // length. An empty name counts as too short.
    if (name.starts_with('('))
        showVerdict("113995");
    else if (name.size() <= tooShort)
        showVerdict("105223");
    else if (length > m_byteLimit)
        showVerdict("113988");
    else if (m_isTaken)
        showVerdict("105251");
    else
        showVerdict(nullptr);
}

void ChangeNickNameView::showLeft(int bytes)
{
    m_msgLabel->setString(localText("105224", {CC_ITOA(std::max(bytes, 0))}));
    m_msgLabel->setColor(statusColour);
}

void ChangeNickNameView::showVerdict(const char* refusal)
{
    // A null refusal means that the name will do, and the message goes back to the bytes left.
    if (refusal)
    {
        m_msgLabel->setString(localText(refusal));
        m_msgLabel->setColor(refusalColour);
    }
    else
    {
        showLeft(m_byteLimit - static_cast<int>(m_field->getText().size()));
    }
    m_okBtn->setEnabled(!refusal && !m_isRenaming);
    m_nameOkNode->setVisible(true);
    // The child with tag 0 shows for a refused name, the one with tag 1 for an accepted name.
    CCCommonUtils::setNodeShow(refusal != nullptr, 1, m_nameOkNode->getChildByTag(0));
    CCCommonUtils::setNodeShow(refusal == nullptr, 1, m_nameOkNode->getChildByTag(1));
}

// The rename

void ChangeNickNameView::onOkBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The length is tested again, as the text may have changed since the last verdict. An item is
    // used without a question; otherwise the dialog asks about the gold, and its condition holds
    // only while the field still has the same name and no rename is under way.
    if (m_field->getText().size() <= tooShort)
        CCCommonUtils::flyText(localText("105223"));
    else if (hasItem())
        rename();
    else if (YesNoDialog* question =
                 YesNoDialog::show(localText("105219", {CC_ITOA(price())}),
                                   VoidCallback::create(this, &ChangeNickNameView::onOKCostGold)))
        question->about([this, name = m_field->getText()]
                        { return m_field->getText() == name && !m_isRenaming; });
}

void ChangeNickNameView::onOKCostGold()
{
    // The price is read afresh here, after the player has agreed.
    if (hasGold(price()))
        rename();
}

void ChangeNickNameView::rename()
{
    // Set before the request, so that an item change it brings about cannot alter the price shown.
    // The same call serves both the item and the gold.
    m_isRenaming = true;
    ToolController::getInstance()->useItemChnageName(ItemId::nameScroll, m_field->getText());
    m_okBtn->setEnabled(false);
}

void ChangeNickNameView::resetBtnState(RefObject* /*object*/)
{
    // Must be cleared first, or showPrice would return without doing anything.
    m_isRenaming = false;
    m_okBtn->setEnabled(true);
    showPrice(nullptr);
}
