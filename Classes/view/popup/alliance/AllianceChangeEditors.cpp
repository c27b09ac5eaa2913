/*
 * Runs the editors inside an opened row: introduction, recruitment with its entry limits, name,
 * tag, language and rank titles. Each row has one kind, and the name and tag editors share a box,
 * a check and an answer handler, with marks() choosing the nodes. Scheduled checks compare the
 * typed text with m_info or with length limits and switch the buttons accordingly. What is sent is
 * kept in a member until the reply comes, because the box may have changed by then; m_info takes
 * it over only on success. The row's open() starts an editor and reset() takes down most of what
 * it built.
 */
#include "view/popup/alliance/AllianceChangeFunCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/ScalarIn.h"
#include "Net/NetResult.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/LangList.h"
#include "view/shapes/Draft.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

#include <algorithm>

// The editors in the rows of the alliance's information.

namespace
{
constexpr size_t shortest = 3; // bytes of a name, a tag or a title
// In the holder of the marks beside a name
constexpr int takenTag = 0;
constexpr int freeTag = 1;

// Digits only: an empty text, a sign, a space or a decimal point fails, so limited() turns "-5"
// into "0".
bool isNumStr(const std::string& text)
{
    return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

/** A number within its limit, as text. */
std::string limited(const std::string& typed, int highest)
{
    // With a limit of 30, "45" becomes "30" and "12" stays. The comparison is made in long long,
    // so a number too big for an int is still cut to the limit.
    return isNumStr(typed) ? std::to_string(std::min<long long>(integerOf(typed), highest)) : "0";
}

// A box that is gone reads as empty, so callers treat a closed editor like one with nothing typed.
std::string textOf(const EditBox* box)
{
    return box ? box->getText() : "";
}

void showChild(Node* holder, int tag, bool visible)
{
    if (Node* child = holder->getChildByTag(tag))
        child->setVisible(visible);
}
} // namespace

// The box becomes a child of the holder, so clearing the holder's children also takes the box off
// the page.
EditBox* AllianceChangeFunCell::addBox(Node* holder, const Size& size, int letters, float fontSize)
{
    EditBox* box = EditBox::create(size, CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png"));
    box->setFontColor({0, 0, 0});
    box->setFontSize(fontSize);
    box->setMaxLength(letters);
    box->setReturnType(EditBox::returnDone);
    box->setInputFlag(EditBox::flagSentenceCapitals);
    holder->addChild(box);
    return box;
}

// Sends a single attribute. The value isn't passed on to the handler, so callers put it in a
// member such as m_sentName first.
void AllianceChangeFunCell::change(const char* key, const std::string& value, Handler<ValueDict*> changed,
                                   Control* button)
{
    auto* command = new ChangeAllianceAttributesCommand();
    command->putParam(key, value);
    request(this, command).disables(button).then(changed);
}

/** What was ordered unheard: another price for the next tag, other titles, another way in. */
void AllianceChangeFunCell::onDataRenewed(RefObject* /*object*/)
{
    // A closed row is kept current too, since this label is written before the check for an open
    // one.
    m_announceTxt->setString(m_info->intro);
    if (!m_isOpen)
        return;
    // The switch is left alone while a finger drags it or the player's own choice is on its way,
    // as older data would push it back. It is also redrawn only when it shows the other state:
    // showRecruitment(false) builds the limit boxes anew, and what was typed in them would be
    // lost.
    if (m_kind == tag)
        showTagPrice(m_info->abbrRename != 0);
    else if (m_kind == rankTitles)
        showRankTitles();
    else if (m_kind == recruitment && !m_isDragging && !m_isRecruitSent &&
             m_touchTxt2->isVisible() != (m_info->recruit == 1))
        showRecruitment(m_info->recruit == 1);
}

// Introduction

void AllianceChangeFunCell::onEditClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_introBox =
        addBox(m_announceNode.operator->(), byScreen(Size{578, 40}, Size{1500, 60}), 199, byScreen(20, 40));
    // The present introduction goes in before the draft is attached to the box. The draft's key
    // holds the alliance's uid, so each alliance has its own.
    m_introBox->setText(m_info->intro);
    m_introDraft = Draft::in(m_introBox, "introduction_" + m_info->uid);
    m_introDraft->endsWithPage();
    m_btnEdit->setEnabled(false);
    m_btnSave->setEnabled(true);
    m_announceTxt->setVisible(false);
}

void AllianceChangeFunCell::onSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The text must be read before the box is removed below. Saving also needs the draft made by
    // onEditClick, which is why "Save" is enabled only there.
    const std::string text = textOf(m_introBox);
    m_btnEdit->setEnabled(true);
    m_btnSave->setEnabled(false);
    m_announceTxt->setVisible(true);
    // The new text is shown before the server has answered; saveSuccess then takes over the text
    // from the reply, and saveFailed puts the old one back.
    m_announceTxt->setString(text);
    auto* command = new ChangeAllianceAttributesCommand();
    command->putParam("intro", text);
    m_introDraft->send(text, command, this, &AllianceChangeFunCell::saveSuccess,
                       &AllianceChangeFunCell::saveFailed);
    m_announceNode->removeAllChildren();
    m_introBox = nullptr;
}

void AllianceChangeFunCell::saveSuccess(RefObject* result)
{
    const ValueDict* params = CCCommonUtils::castDict(static_cast<NetResult*>(result)->getData());
    if (params->read("intro", m_info->intro))
        m_announceTxt->setString(m_info->intro);
}

/** The next "Edit" begins with what was written. */
void AllianceChangeFunCell::saveFailed(RefObject* /*result*/)
{
    // m_info->intro is not touched by saving until success, so it still holds the former text.
    m_announceTxt->setString(m_info->intro);
}

// Recruitment

void AllianceChangeFunCell::openRecruitment()
{
    m_funNode2->setVisible(true);
    const bool recruits = m_info->recruit == 1;
    setSwitch(recruits);
    // open() has already set the smaller height, which is right for free entry. Only the other
    // state needs room for the limits.
    if (!recruits)
        cellEnlarge();
}

/** At the right everybody may join at once, at the left only who is accepted. */
void AllianceChangeFunCell::setSwitch(bool recruits)
{
    constexpr Color3B yellow{255, 216, 124};
    constexpr Color3B grey{136, 125, 112};
    const float left = byScreen(189, 530);
    const float right = byScreen(316, 743);
    m_touchBtn1->setPositionX(recruits ? right : left);
    m_touchTxt1->setColor(recruits ? grey : yellow);
    m_touchTxt1->setVisible(!recruits);
    m_touchTxt2->setColor(recruits ? yellow : grey);
    // One of the two texts is visible at a time, and onDataRenewed reads the visibility of this
    // one as the state on display.
    m_touchTxt2->setVisible(recruits);
}

void AllianceChangeFunCell::moveKnob(float distance)
{
    const float left = byScreen(189, 530);
    const float right = byScreen(316, 743);
    // The knob can't leave its track: on a phone, 200 to the right from 189 would be 389 and ends
    // at 316.
    m_touchBtn1->setPositionX(std::clamp(m_touchBtn1->getPositionX() + distance, left, right));
}

void AllianceChangeFunCell::recruit(bool recruits)
{
    // attrSuccess isn't told the value, so it is kept here. The switch moves at once, while
    // m_info->recruit follows only on success.
    m_recruitChoice = recruits ? 1 : 0;
    auto* command = new ChangeAllianceAttributesCommand();
    command->putParam("recruit", m_recruitChoice);
    request(this, command).sets(m_isRecruitSent).then(&AllianceChangeFunCell::attrSuccess);
    showRecruitment(recruits);
}

void AllianceChangeFunCell::showRecruitment(bool recruits)
{
    setSwitch(recruits);
    if (recruits)
    {
        setHeight(300, 650);
        m_strictNode->setVisible(false);
    }
    else
        cellEnlarge();
    // The row is already open and only its height has changed, so the listeners get this instead
    // of the kind that opening posts.
    post(positionChange, resized);
}

void AllianceChangeFunCell::attrSuccess(ValueDict* /*params*/)
{
    m_info->recruit = m_recruitChoice;
}

/** What applicants must have. */
void AllianceChangeFunCell::cellEnlarge()
{
    setHeight(580, 1190);
    m_strictNode->setVisible(true);
    const auto addLimit = [this](const Bound<Node>& holder, int letters, int value)
    {
        // This can run again while the row is open, as when the switch goes back and forth;
        // without clearing, a second box would lie over the first.
        holder->removeAllChildren();
        EditBox* box = addBox(holder, byScreen(Size{200, 40}, Size{400, 60}), letters, byScreen(26, 40));
        box->setInputMode(EditBox::modeNumberPad);
        // Brings the end of typing to editBoxReturn. The destructor takes the row out again as
        // delegate.
        box->setDelegate(this);
        box->setText(std::to_string(value));
        return box;
    };
    // Two digits at most for the castle level, eight for the power.
    m_castleBox = addLimit(m_castleLevelNode, 2, m_info->castleRestriction);
    m_powerBox = addLimit(m_FightLevelNode, 8, m_info->powerRestriction);

    m_castleText->setString(localText("115509"));
    m_FightText->setString(localText("115510"));
    m_ResTitle->setString(localText("115508"));
    m_DesText->setString(localText("115517"));
    CCCommonUtils::setButtonTitle(m_strictBtn, localText("115035"));
    m_strictBtn->setEnabled(false);

    // The bars reach from the edges to the title.
    constexpr float gap = 10;
    const float titleX = m_ResTitle->getPositionX();
    const float half = m_ResTitle->getContentSize().width / 2;
    const float height = m_leftBar->getContentSize().height;
    // With the title at 300 and 100 wide, a left bar at 20 becomes 300 - 20 - 50 - 10 = 220 wide;
    // a right bar at 580 becomes 580 - 300 - 50 - 10 = 220. The title's text must be set before,
    // as its width counts here.
    m_leftBar->setContentSize({std::trunc(titleX - m_leftBar->getPositionX() - half - gap), height});
    m_rightBar->setContentSize({std::trunc(m_rightBar->getPositionX() - titleX - half - gap), height});
    schedule(&AllianceChangeFunCell::checkAllianceRestrictChange);
}

void AllianceChangeFunCell::editBoxReturn(EditBox* /*box*/)
{
    // Both boxes are put in order whichever was left, but not before both are filled, so that an
    // empty one isn't turned into "0" while the player is still on the way to it.
    const std::string castle = textOf(m_castleBox);
    const std::string power = textOf(m_powerBox);
    if (castle.empty() || power.empty())
        return;
    const int* highest = GlobalData::shared()->allianceGiftLimits;
    m_castleBox->setText(limited(castle, highest[0]));
    m_powerBox->setText(limited(power, highest[1]));
}

void AllianceChangeFunCell::checkAllianceRestrictChange(float /*seconds*/)
{
    // The texts are compared, not the numbers, so an emptied box counts as a change too.
    // CommandAllianceRestrict then declines to send it.
    m_strictBtn->setEnabled(textOf(m_castleBox) != std::to_string(m_info->castleRestriction) ||
                            textOf(m_powerBox) != std::to_string(m_info->powerRestriction));
}

void AllianceChangeFunCell::onStrictBtnclick(RefObject* /*sender*/, unsigned /*event*/)
{
    CommandAllianceRestrict();
}

void AllianceChangeFunCell::CommandAllianceRestrict()
{
    // The input may have been closed without its return key.
    editBoxReturn(nullptr);
    if (textOf(m_castleBox).empty() || textOf(m_powerBox).empty())
        return;
    // Taken after the limits have been applied, so these are the numbers that go to the server
    // and, on success, into m_info.
    m_castleLimit = textOf(m_castleBox);
    m_powerLimit = textOf(m_powerBox);
    auto* command = new checkAllianceRestrictcommamd();
    command->putParam("castleRestriction", m_castleLimit);
    command->putParam("powerRestriction", m_powerLimit);
    request(this, command).then(&AllianceChangeFunCell::onRestrictSuccess);
}

void AllianceChangeFunCell::onRestrictSuccess(RefObject* /*result*/)
{
    m_info->castleRestriction = wholeOf(m_castleLimit);
    m_info->powerRestriction = wholeOf(m_powerLimit);
    strictSuccess();
}

void AllianceChangeFunCell::strictSuccess()
{
    hint("115520");
    if (m_castleBox)
        m_castleBox->setText(m_castleLimit);
    if (m_powerBox)
        m_powerBox->setText(m_powerLimit);
}

// Name and tag

AllianceChangeFunCell::Marks AllianceChangeFunCell::marks() const
{
    // Any kind but name gets the nodes of the tag, so the methods built on this belong to those
    // two kinds only.
    if (m_kind == name)
        return {m_nameOKNode.operator->(), m_modifyBtn.operator->()};
    return {m_abbrOKNode.operator->(), m_modifyAbbrBtn.operator->()};
}

void AllianceChangeFunCell::openName()
{
    m_funNameNode->setVisible(true);
    // The same member serves the tag editor; a row has one kind, so the two never meet.
    m_nameBox =
        addBox(m_inputNameNode.operator->(), byScreen(Size{250, 40}, Size{700, 80}), 20, byScreen(24, 48));
    m_modifyBtn->setEnabled(false);
    hideMarks();
    schedule(&AllianceChangeFunCell::checkAllianceNameAndAbbr);
}

void AllianceChangeFunCell::openTag()
{
    m_funAbbrNode->setVisible(true);
    m_nameBox =
        addBox(m_inputAbbrNode.operator->(), byScreen(Size{300, 40}, Size{700, 80}), 3, byScreen(24, 48));
    showTagPrice(m_info->abbrRename != 0);
    m_modifyAbbrBtn->setEnabled(false);
    hideMarks();
    schedule(&AllianceChangeFunCell::checkAllianceNameAndAbbr);
}

/** The first change is free. */
void AllianceChangeFunCell::showTagPrice(bool shown)
{
    // While the change is free the button carries its own title. Once it costs gold that title is
    // emptied, and a separate text, the price and the gold icon take its place.
    CCCommonUtils::setButtonTitle(m_modifyAbbrBtn, shown ? "" : localText("115062"));
    m_modifyAbbrTxt->setString(shown ? localText("115061") : "");
    m_abbrGoldTxt->setString(shown ? CC_ITOA(GlobalData::shared()->allianceCosts[1]) : "");
    m_brifGold->setVisible(shown);
}

void AllianceChangeFunCell::showMark(bool isFree)
{
    showChild(marks().holder, takenTag, !isFree);
    showChild(marks().holder, freeTag, isFree);
}

void AllianceChangeFunCell::hideMarks()
{
    showChild(marks().holder, takenTag, false);
    showChild(marks().holder, freeTag, false);
}

// Runs on a schedule and asks the server once for each new text, not at every call: m_lastCheck
// holds the one asked about last.
void AllianceChangeFunCell::checkAllianceNameAndAbbr(float /*seconds*/)
{
    if (!m_nameBox || !m_nameBox->getParent())
        return;
    marks().holder->setVisible(true);
    const std::string text = m_nameBox->getText();
    // Only names are held back here for their length. A tag such as "ab" is still asked about, and
    // showAnswer then marks it as not available because it has 2 bytes.
    const bool isTooShort = m_kind == name && text.size() < shortest;
    if (text.empty() || isTooShort || text == (m_kind == name ? m_info->name : m_info->abbr))
    {
        marks().button->setEnabled(false);
        if (!text.empty())
            showMark(false);
        // Someone who types "Lions", shortens it to "Li" and completes it again gets a new check;
        // otherwise "Lions" would equal m_lastCheck and the mark for "Li" would stay.
        m_lastCheck.clear(); // the marks no longer tell of that one
    }
    else if (text != m_lastCheck)
        askWhetherFree(text);
}

void AllianceChangeFunCell::askWhetherFree(const std::string& text)
{
    m_lastCheck = text;
    // Each check ends in showAnswer or checkFailed, and both count down. A path that skipped this
    // would leave the count above zero, and later answers would be ignored.
    ++m_openChecks;
    marks().button->setEnabled(false);
    if (m_kind == name)
    {
        auto* command = new CheckAllianceNameCommand();
        command->putParam("name", text);
        request(this, command)
            .orElse(&AllianceChangeFunCell::checkFailed)
            .then(&AllianceChangeFunCell::updateModifyBtnStatus);
        return;
    }
    auto* command = new CheckAllianceTagCommand();
    command->putParam("abbr", text);
    request(this, command)
        .orElse(&AllianceChangeFunCell::checkFailed)
        .then(&AllianceChangeFunCell::onCheckAllianceTag);
}

void AllianceChangeFunCell::updateModifyBtnStatus(RefObject* result)
{
    showAnswer(result);
}

void AllianceChangeFunCell::onCheckAllianceTag(RefObject* result)
{
    showAnswer(result);
}

/** Without an answer the name can't be taken, and the marks are those of a former one. */
void AllianceChangeFunCell::checkFailed(RefObject* /*result*/)
{
    --m_openChecks;
    hideMarks();
}

/** Only the last answer is about what stands in the box. */
void AllianceChangeFunCell::showAnswer(RefObject* result)
{
    constexpr int taken = 1;
    // Counted down before any return. If "abc" and then "abcd" are being checked, the first answer
    // lowers the count from 2 to 1 and is dropped; the second brings it to 0 and is shown. After
    // reset() the box is gone, its text reads as empty and nothing is shown.
    --m_openChecks;
    const std::string text = textOf(m_nameBox);
    if (m_openChecks > 0 || text.empty())
        return;
    const int answer = numberIn(static_cast<NetResult*>(result)->getData(), taken);
    // Any answer but 1 means free, yet a text under 3 bytes is refused all the same.
    const bool isFree = answer != taken && text.size() >= shortest;
    marks().holder->setVisible(true);
    showMark(isFree);
    marks().button->setEnabled(isFree);
}

void AllianceChangeFunCell::emptyNameBox()
{
    // The next scheduled check finds an empty text, keeps the button off and forgets m_lastCheck.
    if (m_nameBox)
        m_nameBox->setText("");
    hideMarks();
    marks().holder->setVisible(false);
}

void AllianceChangeFunCell::onNameModifyClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_sentName = textOf(m_nameBox);
    change("name", m_sentName, &AllianceChangeFunCell::saveNameSuccess, marks().button);
}

void AllianceChangeFunCell::saveNameSuccess(ValueDict* /*params*/)
{
    m_modifyBtn->setEnabled(false);
    m_info->name = m_sentName;
    hint("115084");
    emptyNameBox();
}

void AllianceChangeFunCell::onModifyAbbrClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text = textOf(m_nameBox);
    // The button tells of the last scheduled check, and the text may have changed since, so it is
    // tested again.
    if (text.empty() || text == m_info->abbr)
        return;
    m_sentName = text;
    change("abbr", text, &AllianceChangeFunCell::modifyAbbrSuccess, marks().button);
}

void AllianceChangeFunCell::modifyAbbrSuccess(ValueDict* /*params*/)
{
    hint("115064");
    m_info->abbr = m_sentName;
    // From now on a change has its price, also when the row is opened again.
    m_info->abbrRename = 1;
    showTagPrice(true);
    emptyNameBox();
    WorldController::reloadVisibleArea(); // the members' cities bear it
}

// Language

void AllianceChangeFunCell::showTabView(float /*seconds*/)
{
    // Called through scheduleOnce from init, and only in the row for the language.
    if (m_langList)
        m_langList->addChild(LangList::create(m_langList));
}

// Rank titles

void AllianceChangeFunCell::openRankTitles()
{
    m_funRankNode->setVisible(true);
    setHeight(600, 950);
    m_rankTip->setString(localText("115122"));
    m_oldTitle->setString(localText("115120"));
    m_newTitle->setString(localText("115121"));
    CCCommonUtils::setButtonTitle(m_rankBtn, localText("115061"));
    showRankTitles();
    for (int i = 0; i < ranks; ++i)
    {
        m_titleBoxes[i] =
            addBox(m_inputRank[i].operator->(), byScreen(Size{200, 40}, Size{400, 60}), 10, byScreen(24, 40));
        m_titleBoxes[i]->setPlaceHolder("input text");
    }
    m_rankBtn->setEnabled(false);
    schedule(&AllianceChangeFunCell::checkRankTitle);
}

void AllianceChangeFunCell::showRankTitles()
{
    const std::string* titles[] = {&m_info->rankone, &m_info->ranktwo, &m_info->rankthree, &m_info->rankfour,
                                   &m_info->rankfive};
    constexpr int firstDefault = 115100;
    // An empty title falls back to a standard text whose key is counted from the first: the third
    // rank, with i = 2, uses "115102".
    for (int i = 0; i < ranks; ++i)
        m_rankTxt[i]->setString(titles[i]->empty() ? localText(std::to_string(firstDefault + i))
                                                   : plainLine(*titles[i]));
}

void AllianceChangeFunCell::checkRankTitle(float /*seconds*/)
{
    // Since bytes are counted, four letters of 3 bytes each make 12 and get the red mark although
    // the box accepts them.
    constexpr size_t longest = 10; // bytes
    bool isAnyTyped = false;
    bool areAllValid = true;
    for (int i = 0; i < ranks; ++i)
    {
        const std::string text = textOf(m_titleBoxes[i]);
        const bool isValid = text.size() >= shortest && text.size() <= longest;
        m_check[i]->setVisible(!text.empty());
        // An empty box means that this rank keeps its title, so it has no mark and doesn't block
        // the button.
        if (text.empty())
            continue;
        m_check[i]->setDisplayFrame(CCLoadSprite::loadResource(isValid ? "green_yes.png" : "red_no.png"));
        isAnyTyped = true;
        areAllValid &= isValid;
    }
    m_rankBtn->setEnabled(isAnyTyped && areAllValid);
}

void AllianceChangeFunCell::modifyRankClick(RefObject* /*sender*/, unsigned /*event*/)
{
    static constexpr const char* keys[] = {"rankOne", "rankTwo", "rankThree", "rankFour", "rankFive"};
    const bool isAnyTyped =
        std::ranges::any_of(m_titleBoxes, [](const EditBox* box) { return !textOf(box).empty(); });
    if (m_kind != rankTitles || !isAnyTyped)
        return;
    auto* command = new AllianceSetRankNameCommand();
    for (int i = 0; i < ranks; ++i)
    {
        // All five go out, the empty ones too. The copies tell the callback which titles to take
        // over.
        m_sentTitles[i] = textOf(m_titleBoxes[i]);
        command->putParam(keys[i], m_sentTitles[i]);
    }
    command->setCallback(ObjectCallback::create(this, &AllianceChangeFunCell::modifyRankTitleCallBack));
    m_rankBtn->setEnabled(false);
    // Otherwise the next check would enable the button again while the command is still under way.
    unschedule(&AllianceChangeFunCell::checkRankTitle);
    command->sendAndRelease();
}

void AllianceChangeFunCell::modifyRankTitleCallBack(RefObject* result)
{
    // The row may have been closed meanwhile; reset() has then stopped the check, and it must not
    // start again without boxes.
    if (m_isOpen)
    {
        m_rankBtn->setEnabled(true);
        schedule(&AllianceChangeFunCell::checkRankTitle);
    }
    auto* params = dynamic_cast<ValueDict*>(static_cast<NetResult*>(result)->getData());
    // After an error the typed titles stay in their boxes, ready for another try.
    if (!params || !params->getText("errorCode").empty())
        return;
    hint("115123");
    std::string* const titles[] = {&m_info->rankone, &m_info->ranktwo, &m_info->rankthree, &m_info->rankfour,
                                   &m_info->rankfive};
    for (int i = 0; i < ranks; ++i)
    {
        if (!m_sentTitles[i].empty())
            *titles[i] = m_sentTitles[i];
        // The boxes are null if the row was closed before the answer came; the titles are stored
        // all the same.
        if (m_titleBoxes[i])
            m_titleBoxes[i]->setText("");
    }
    showRankTitles();
}
