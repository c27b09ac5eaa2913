/*
 * Lets a player name and describe a new alliance and founds it. Every frame checkName compares the
 * name box with the name last asked about, and a change withdraws approval and sends a new check;
 * the answer sets the marks and the create button. Founding goes ahead only for a name that is
 * still the approved one. Its answer enters the alliance, and the dialog that follows leads to
 * createSuccess, which closes the popups and announces the alliance in the chat. Drafts of both
 * texts are forgotten on cancelling and on founding.
 */
#include "view/popup/alliance/CreateAllianceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/Draft.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int takenMark = 0; // tags of the marks beside the name
constexpr int freeMark = 1;

EditBox* addBox(Node* holder, const Size& size, int maxLength)
{
    // Size and fonts grow together: a box of 440 by 40 with font 22 becomes 880 by 80 with font 44
    // at scale 2.
    const float scale = byScreen(1, 2);
    EditBox* box = EditBox::create(size * scale, CCLoadSprite::createScale9Sprite("UI_Alliance_text02.png"));
    box->setFontSize(22 * scale);
    box->setPlaceholderFontSize(24 * scale);
    box->setFontColor({255, 255, 255});
    box->setMaxLength(maxLength);
    box->setReturnType(EditBox::returnDone);
    box->setInputFlag(EditBox::flagSentenceCapitals);
    if (holder)
        holder->addChild(box);
    return box;
}
} // namespace

CreateAllianceView* CreateAllianceView::create(float /*unused*/)
{
    return createWith<CreateAllianceView>(&CreateAllianceView::init);
}

bool CreateAllianceView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // Must precede addFields, which hangs the boxes on nodes that the layout binds.
    loadLayout(this, "AllianceCreateAllianceView");
    addFields();
    for (const auto& label : {m_step1TitleLabel, m_titleLabel, m_allianceBtnTitle})
        label->setString(localText("115007"));
    m_step1ContentLabel->setString(localText("115010"));
    m_unionTitleTxt->setString(localText("115054"));
    // On pads the button has no title of its own, because a separate label carries the text.
    CCCommonUtils::setButtonTitle(m_btnCancel, isHD() ? "" : localText("cancel_btn_label"));
    if (m_cancleLabel)
        m_cancleLabel->setString(localText("cancel_btn_label"));
    m_nameOkNode->setVisible(false);
    showPrice();
    m_btnCreate->setEnabled(false);
    addParticles(m_fireNode1, "UiFire_", 4);
    addParticles(m_fireNode2, "UiFire_", 4);
    schedule(&CreateAllianceView::checkName);
    return true;
}

void CreateAllianceView::addFields()
{
    m_nameBox = addBox(m_nameNode, {440, 40}, 20);
    m_nameBox->setPlaceHolder(localText("115009"));
    Node* holder = m_step1Node;
    // On pads addBox doubles the size and the position below is doubled too, so a holder at half
    // scale brings them back: 644 by 1636 becomes 322 by 818 within m_step1Node.
    if (isHD())
    {
        holder = Node::create();
        holder->setScale(0.5f);
        m_step1Node->addChild(holder);
    }
    m_introBox = addBox(holder, {440, 45}, 199);
    m_introBox->setPosition(byScreen(Point(322, 818), Point(644, 1636)));
    m_drafts = {Draft::in(m_nameBox, "founding_name"), Draft::in(m_introBox, "founding")};
    for (Draft* draft : m_drafts)
        draft->endsWithPage();
}

void CreateAllianceView::showPrice()
{
    const int price = GlobalData::shared()->allianceCosts[3];
    const int freeLevel = GlobalData::shared()->allianceCosts[4];
    const int lowestLevel = GlobalData::shared()->allianceCosts[6];
    const int level = FunBuildController::getInstance()->getMainCityLv();
    // The lowest level is tested first. With a lowest level of 3 and a free level of 6, level 2
    // sees the demand, levels 3 to 5 see the price, and level 6 founds for free.
    if (level < lowestLevel)
        m_createBtnCost->setString(localText("115507", {std::to_string(lowestLevel)}));
    else if (level < freeLevel)
        m_createBtnCost->setString(std::to_string(price) + "/" +
                                   localText("115241", {std::to_string(freeLevel)}));
    else
    {
        m_createBtnCost->setString(localText("115062"));
        // A relative move, so this method may run only once for a layout; a second call would
        // shift the label by another 70.
        m_createBtnCost->moveBy(70, 0);
        m_iconGold->setVisible(false);
    }
}

bool CreateAllianceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_step1TitleLabel, m_step1ContentLabel, m_step1Node, m_nameOkNode, m_fireNode1, m_fireNode2,
                 m_btnCreate, m_allianceBtnTitle, m_createBtnCost, m_btnCancel, m_titleLabel, m_enterNameTxt,
                 m_unionTitleTxt, m_nameNode, m_iconGold, m_cancleLabel);
}

ControlHandler CreateAllianceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("ontClickCreate", &CreateAllianceView::ontClickCreate)
        .does("onCancelClick", &CreateAllianceView::onCancelClick)
        .does("onNameBgClick", &CreateAllianceView::onNameBgClick);
}

// The name

/** The marks and the button are those of exactly the name that the server was asked about. */
void CreateAllianceView::checkName(float /*seconds*/)
{
    const std::string name = m_nameBox->getText();
    // An untouched empty box equals the initial m_checkedName, so nothing is asked until something
    // is typed.
    if (name != m_checkedName)
    {
        m_checkedName = name;
        m_isNameFree = false;
        m_nameOkNode->setVisible(false);
        // An answer about the older name must not mark the new one as free.
        if (m_check)
            m_check->cancel();
        askWhetherFree(name);
    }
    if (!m_isNameFree)
        m_btnCreate->setEnabled(false); // which a refused founding has enabled
}

void CreateAllianceView::askWhetherFree(const std::string& name)
{
    constexpr size_t tooShort = 2; // bytes
    // A name of one or two bytes is not sent. It stays unapproved, so the create button stays
    // disabled: "ab" is held back and "abc" is asked about.
    if (name.size() <= tooShort)
        return;
    m_enterNameTxt->setString("");
    m_step1ContentLabel->setString(localText("115010"));
    auto* command = new CheckAllianceNameCommand;
    command->putParam("name", name);
    m_check = command;
    request(this, command)
        .orElse(&CreateAllianceView::onCheckFailed)
        .then(&CreateAllianceView::onCheckAllianceName);
}

/** A lost check leaves the name unchecked, so that the next frame asks about what is in the box by then. */
void CreateAllianceView::onCheckFailed(RefObject* told)
{
    // After any other failure the name still counts as asked, so the same text isn't sent again
    // every frame; the player has to change it to get a new check.
    if (isLostAnswer(told))
        m_checkedName.clear();
}

void CreateAllianceView::onCheckAllianceName(RefObject* result)
{
    constexpr int taken = 1;
    // Only the number 1 means taken; any other number approves the name. One of the two marks
    // shows accordingly, if the layout has it.
    m_isNameFree = numberIn(static_cast<NetResult*>(result)->getData(), taken) != taken;
    m_nameOkNode->setVisible(true);
    if (Node* mark = m_nameOkNode->getChildByTag(takenMark))
        mark->setVisible(!m_isNameFree);
    if (Node* mark = m_nameOkNode->getChildByTag(freeMark))
        mark->setVisible(m_isNameFree);
    m_btnCreate->setEnabled(m_isNameFree);
}

void CreateAllianceView::onNameBgClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_enterNameTxt->setString("");
}

void CreateAllianceView::forgetDrafts()
{
    for (Draft* draft : m_drafts)
        draft->forget();
}

void CreateAllianceView::onCancelClick(RefObject* /*sender*/, unsigned /*event*/)
{
    forgetDrafts();
    closeSelf();
}

// Founding

void CreateAllianceView::ontClickCreate(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string name = m_nameBox->getText();
    // The box may have changed since the last checkName, so the text is compared once more before
    // it is sent.
    if (!m_isNameFree || name != m_checkedName)
        return;
    auto* command = new CreateAllianceCommand;
    command->putParam("name", name);
    command->putParam("abbr", "");
    command->putParam("icon", "");
    command->putParam("intro", m_introBox->getText());
    command->putParam("language", setDefaultAllianceLanguge());
    request(this, command).spinIn(this).disables(m_btnCreate).then(&CreateAllianceView::onCreateAlliance);
}

void CreateAllianceView::onCreateAlliance(RefObject* result)
{
    forgetDrafts();
    auto* alliance = dynamic_cast<ValueDict*>(static_cast<NetResult*>(result)->getData());
    // Without alliance data in the answer there is nothing to enter, so the popups just close.
    if (!alliance)
        return PopupViewController::getInstance()->removeAllPopupView();
    // Has to come before the dialog, whose title takes the name from AllianceInfo::own().
    AllianceManager::getInstance()->enterAlliance(alliance);
    YesNoDialog::showVariableTitle(localText("115012", {AllianceInfo::own().name}),
                                   VoidCallback::create(this, &CreateAllianceView::createSuccess),
                                   localText("confirm"));
}

void CreateAllianceView::createSuccess()
{
    constexpr int kingdomChannel = 0;
    constexpr int systemPost = 1;
    constexpr const char* news = "115217";
    PopupViewController::getInstance()->removeAllPopupView();
    AllianceManager::getInstance()->addAnnounceEvent();
    post(AllianceManager::addShip);
    const std::string name = AllianceInfo::own().name;
    // The chat gets the finished line as well as the text key with the name as its word.
    ValueArray* words = ValueArray::create();
    words->add(name);
    const std::string line = localText(news, {name}) + "  (" + localText("115181") + ")";
    ChatController::getInstance()->sendCountryChat(line.c_str(), kingdomChannel, systemPost, "", news, words);
}

std::string CreateAllianceView::setDefaultAllianceLanguge()
{
    // The rows must be numbered without gaps from 9500: with 20 rows, 9500 to 9519 are read.
    constexpr int firstRow = 9500;
    const std::string& device = GlobalData::shared()->language;
    const int count = static_cast<int>(rowsOf("language").size());
    std::string fitting;
    std::string fallback;
    for (int i = 0; i < count; ++i)
    {
        const ValueDict* language = rowOf(firstRow + i);
        const std::string code = language->getText("lang_ma");
        // An empty code has to be caught before the search, because find reports an empty string
        // in every text and the row would fit any device. Its id is used when no other row fits.
        if (code.empty())
            fallback = language->getText("lang_id");
        else if (device.find(code) != std::string::npos)
            fitting = language->getText("lang_id");
    }
    return fitting.empty() ? fallback : fitting;
}
