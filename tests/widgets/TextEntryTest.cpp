/*
 * Types and erases through the shared keyboard dispatcher and checks what text fields keep, show
 * and report, from multi-line fields to a label that is edited in a dialog. The helpers type() and
 * erase() name no field: what they send goes to the one that holds the keyboard, so a field has to
 * be opened first, by a touch or by openIME(). Growth and length come back through the
 * notification centre to a listener, while the visible lines are read from the field's child
 * labels. Other tests follow how the scene or the popup layer rises for the keyboard and comes
 * down again.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCEditLabel.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/DTCursorTextField.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/ScalarIn.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/control/EditBox.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "view/popup/PopupBaseView.h"

#include <algorithm>

namespace
{
/** Adds up what the field tells of its height, and keeps the last length. */
class FieldListener : public RefObject
{
public:
    FieldListener()
    {
        auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
        centre->addObserver(this, &FieldListener::lines, InputFieldMultiLine::lineAdded);
        centre->addObserver(this, &FieldListener::length, InputFieldMultiLine::textChanged);
    }
    ~FieldListener() override
    {
        auto* centre = CCSafeNotificationCenter::sharedNotificationCenter();
        centre->removeObserver(this, InputFieldMultiLine::lineAdded);
        centre->removeObserver(this, InputFieldMultiLine::textChanged);
    }
    // A message carries a change of height, so it is added; a line that is lost must arrive as a
    // negative number for the sum to fall back.
    void lines(RefObject* value) { grown += numberIn(value); }
    void length(RefObject* value) { characters = numberIn(value); }
    void count() { ++calls; }

    int grown = 0;
    int characters = 0;
    int calls = 0;
};
} // namespace

class TextEntry : public Game
{
protected:
    InputFieldMultiLine* makeField(int lines, int mostLines = 0)
    {
        // A line is 30 high, so a field of 2 lines is 60 high. The height checks in the tests
        // count on this.
        auto* field = InputFieldMultiLine::create({220, 30.f * static_cast<float>(lines)},
                                                  "UI_Alliance_TextBox.png", 24);
        field->setShowLineNum(mostLines);
        field->setLineNumber(lines);
        field->setPosition(100, 600);
        scene()->addChild(field);
        return field;
    }
    static void type(const std::string& text) { KeyboardDispatcher::shared()->insertText(text); }
    static void erase(int times = 1)
    {
        for (; times > 0; --times)
            KeyboardDispatcher::shared()->deleteBackward();
    }
    /** What the labels of a field show, from the top down, parted by "|". Its lines share its height. */
    static std::string shown(const Node* field)
    {
        std::vector<SystemLabel*> labels;
        for (Node* child : field->getChildren())
        {
            // A child that is a TextField would count as a line of its own if it were not left
            // out.
            if (auto* label = dynamic_cast<SystemLabel*>(child); label && !dynamic_cast<TextField*>(child))
                labels.push_back(label);
        }
        std::sort(labels.begin(), labels.end(),
                  [](Node* a, Node* b) { return a->getPositionY() > b->getPositionY(); });
        std::string all;
        auto lines = static_cast<float>(labels.size());
        const float lineHeight = field->getContentSize().height / lines;
        for (const SystemLabel* label : labels)
        {
            // With 2 lines in a height of 60 the labels must stand at 30 and 0, as the count runs
            // down to 0 at the lowest.
            EXPECT_EQ(label->getPositionY(), lineHeight * --lines);
            all += std::string("|") + label->getString();
        }
        // Drops the leading "|". The field needs at least one label, since substr(1) throws on an
        // empty string.
        return all.substr(1);
    }
};

TEST_F(TextEntry, AFieldBreaksLinesAndGrowsWithThem)
{
    const CCSafeObject<FieldListener> heard = new FieldListener;
    InputFieldMultiLine* field = makeField(2, 3);
    field->setPlaceHolder("Write here");
    EXPECT_EQ(shown(field), "Write here|");
    touch(field);
    EXPECT_TRUE(field->getIsEditing());
    EXPECT_EQ(shown(field), "|");

    // The steps share one field, so a step starts from the text that the one before left. The
    // erasures prove that the second newline was not stored: 14 + 7 + 1 + 3 + 4 characters make
    // 29, and taking off 4 + 4 + 7 leaves the 14 of the first step.
    const struct
    {
        const char* typed; // "<" erases a character
        const char* shown;
        int lines;
    } steps[] = {
        {"The wolves are", "The wolves are|", 2},
        {" coming", "The wolves are |coming", 2},
        {"\n", "The wolves are |coming|", 3},
        {"\n", "The wolves are |coming|", 3}, // no empty line
        {"run", "The wolves are |coming|run", 3},
        {"\nnow", "coming|run|now", 3}, // as high as it gets: it scrolls
        {"<<<<", "The wolves are |coming|run", 3},
        {"<<<<", "The wolves are |coming", 2}, // once two lines are free
        {"<<<<<<<", "The wolves are|", 2},
    };
    for (const auto& step : steps)
    {
        const std::string typed = step.typed;
        if (typed[0] == '<')
            erase(static_cast<int>(typed.size()));
        else
            type(typed);
        EXPECT_EQ(shown(field), step.shown) << typed;
        EXPECT_EQ(field->getLineNumber(), step.lines) << typed;
        EXPECT_EQ(heard->grown, step.lines == 2 ? 0 : 30) << typed;
        EXPECT_EQ(field->getContentSize().height, static_cast<float>(step.lines) * 30) << typed;
    }
    EXPECT_EQ(field->getText(), "The wolves are");
    EXPECT_EQ(heard->characters, 14);
}

TEST_F(TextEntry, AFieldTakesOnlyWhatItsLimitsAllow)
{
    // A limit of 0 means none. Without the byte flag 3 keeps three letters; with it 3 keeps "äö",
    // which is 4 bytes in UTF-8, so the last letter stays whole though it passes the limit. A
    // single-line field refuses a newline typed alone but keeps one inside a longer text.
    const struct
    {
        const char* typed;
        const char* kept;
        int most;
        bool bytes;
        bool singleLine;
    } cases[] = {
        {"äöüß", "äöü", 3, false, false},         {"äöüß", "äö", 3, true, false},
        {"äöüß", "äöüß", 0, true, false},         {"\n", "", 9, false, true},
        {"one\ntwo", "one\ntwo", 9, false, true}, {"\n\n", "\n\n", 9, false, false},
    };
    for (const auto& each : cases)
    {
        InputFieldMultiLine* field = makeField(2);
        field->setMaxChars(each.most);
        field->setcalCharLen(each.bytes);
        field->setOnlySingleLine(each.singleLine);
        field->openIME();
        type(each.typed);
        EXPECT_EQ(field->getText(), each.kept);
        field->removeFromParent();
    }
}

TEST_F(TextEntry, AFieldBearsAnyBytes)
{
    InputFieldMultiLine* field = makeField(2, 4);
    field->openIME();
    // These are a cut three-byte letter, continuation bytes without a lead byte, a null in the
    // middle, a broken letter on either side of a newline, blank lines and right-to-left letters.
    // The length of 5 keeps the null from ending its string early.
    for (const std::string& text :
         {std::string("\xe7\x8e"), std::string("\x80\x80\x80\x80\x80\x80"), std::string("a\0b\xff\xfe", 5),
          std::string("\xc3\n\xf0\x9f\x98"), std::string("  \n \n\n  "),
          std::string("\u0645\u0631\u062d\u0628\u0627")})
    {
        field->setText(text);
        EXPECT_EQ(field->getText(), text);
        // One erasure may take several bytes, so the size is read anew. The assertions stop the
        // test at once, because a text that no longer shrinks would keep this loop running
        // forever.
        for (size_t left = text.size(); left > 0; left = field->getText().size())
        {
            erase();
            ASSERT_LT(field->getText().size(), left);
            ASSERT_EQ(field->getText(), text.substr(0, field->getText().size()));
        }
        frame();
    }

    std::string book;
    // The sentence has 40 bytes, so 3277 rounds give 131080, just over 131072. It ends in a space,
    // which is what the erasure takes off before "!" is typed.
    while (book.size() < 1 << 17)
        book += "All that the lords of the valley wrote. ";
    field->setText(book);
    erase();
    type("!");
    EXPECT_EQ(field->getText(), book.substr(0, book.size() - 1) + "!");
    EXPECT_EQ(field->getLineNumber(), 4);
    frame();
}

TEST_F(TextEntry, TheKeyboardLiftsTheScreenWhileItIsOpen)
{
    InputFieldMultiLine* field = makeField(1);
    field->setPositionY(100);
    field->setMoveFlag(true);
    touch(field);
    EXPECT_EQ(scene()->getPositionY(), 538);
    pass(100ms);
    EXPECT_EQ(scene()->getPositionY(), 538);
    field->closeIME();
    // Closing and opening with no time between must neither drop the scene to 0 nor lift it twice.
    field->openIME(); // for the next message
    pass(100ms);
    EXPECT_EQ(scene()->getPositionY(), 538);
    touch({320, 1000});
    EXPECT_FALSE(field->getIsEditing());
    EXPECT_EQ(scene()->getPositionY(), 0);

    field->setPositionY(1000);
    field->openIME();
    EXPECT_EQ(scene()->getPositionY(), 106);
    field->closeIME();
    field->setPositionY(100);

    // Only as far as needed
    field->setAddH(0);
    touch(field);
    pass(100ms);
    // The field's origin must come to rest at 1136 * 0.4 = 454.4 on the screen, so the scene has
    // risen by about 354 from the field's own 100.
    EXPECT_NEAR(field->convertToWorldSpace({}).y, 1136 * 0.4f, 1);

    // A field that closes with its view leaves no gap.
    field->removeFromParent();
    EXPECT_EQ(scene()->getPositionY(), 0);
    field = makeField(1);
    field->setEnabled(false);
    touch(field);
    EXPECT_FALSE(field->getIsEditing());
}

TEST_F(TextEntry, TheKeyboardLiftsTheDialogThatHoldsTheField)
{
    auto* dialog = PopupBaseView::create();
    auto* field = InputFieldMultiLine::create({220, 30}, "UI_Alliance_TextBox.png", 24);
    field->setLineNumber(1);
    field->setMoveFlag(true);
    field->setAddH(20);
    dialog->addChild(field);
    PopupViewController::getInstance()->addPopupView(dialog);
    // The field lies in a popup, so the popup layer has to move, by the added 20, while the scene
    // stays at 0.
    Node* dialogs = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    field->openIME();
    EXPECT_EQ(dialogs->getPositionY(), 20);
    closeAll(100ms);
    EXPECT_EQ(dialogs->getPositionY(), 0);
    EXPECT_EQ(scene()->getPositionY(), 0);
}

TEST_F(TextEntry, AnEditTextRepeatsItsTextAboveTheKeyboard)
{
    madeUp({"queue_bg1.png"});
    constexpr int barTag = 1345294336;
    auto* edit = CCEditText::create({300, 80}, "queue_bg1.png", true, true);
    edit->setMaxLength(6);
    edit->setScale(2);
    EXPECT_EQ(edit->getScale(), 1);
    edit->setPosition(100, 800);
    scene()->addChild(edit);
    edit->setText("ab");

    touch({200, 750});
    pass(100ms);
    const Node* bar = scene()->getChildByTag(barTag);
    ASSERT_TRUE(bar);
    EXPECT_NEAR(bar->getPositionY(), 1136 * 0.4f + 4, 1);
    // The newline must be refused. If it were kept, the erasure would take it instead of the "b"
    // and the text would become "abß".
    type("\n");
    erase();
    type("ß");
    EXPECT_EQ(edit->getString(), "aß");
    // The limit of 6 counts letters, not bytes: "aß lon" has 6 letters in 7 bytes. Text that
    // overruns is cut, and a full field takes nothing more.
    type(" long word");
    EXPECT_EQ(edit->getString(), "aß lon");
    type("!");
    EXPECT_EQ(edit->getString(), "aß lon");
    erase(5);
    EXPECT_EQ(edit->getString(), "a");

    touch({200, 750});
    EXPECT_FALSE(scene()->getChildByTag(barTag));
    type("x");
    EXPECT_EQ(edit->getString(), "a");

    edit->enablePasswordMode(true);
    // A letter gives one star: "geheß" has 6 bytes but shows 5 stars, and getString() still
    // returns the plain text.
    edit->setText("geheß");
    EXPECT_STREQ(edit->getText(), "*****");
    EXPECT_EQ(edit->getString(), "geheß");
    edit->setMaxLength(0);
    edit->enablePasswordMode(false);
    // The ß would fill bytes 2048 and 2049. The text ends before it, at 2047, so that no half
    // letter is left.
    edit->setText((std::string(2047, 'a') + "ß" + std::string(1 << 20, 'b')).c_str());
    EXPECT_EQ(edit->getText(), std::string(2047, 'a'));
    frame();
}

TEST_F(TextEntry, AnEditLabelIsChangedInItsDialog)
{
    const CCSafeObject<FieldListener> finished = new FieldListener;
    auto* edit = CCEditLabel::create({200, 40}, 1, {});
    edit->setPosition(320, 800);
    edit->setMaxLength(8);
    edit->setFinishCallBack(VoidCallback::create(finished, &FieldListener::count));
    scene()->addChild(edit);
    edit->setString("Old name");
    edit->keypressedBtnOK(nullptr, 0);
    EXPECT_EQ(finished->calls, 0);

    const int before = scene()->getChildrenCount();
    touch({320, 800});
    // The touch has already opened the dialog, so this second request must not add another.
    edit->showEditView(nullptr, 0);
    EXPECT_EQ(scene()->getChildrenCount(), before + 1);
    EditBox::inputEnded("A name that is too long", true);
    picture("CCEditLabel");
    press(edit, "keyPressedBtnOk");
    EXPECT_EQ(edit->getString(), "A name t");
    EXPECT_EQ(finished->calls, 1);
    EXPECT_EQ(scene()->getChildrenCount(), before);

    edit->showEditView(nullptr, 0);
    // The count taken before included the label itself, so one less means that its open dialog has
    // gone with it.
    edit->removeFromParent();
    EXPECT_EQ(scene()->getChildrenCount(), before - 1);
}

TEST_F(TextEntry, ACursorFieldOpensWithATap)
{
    auto* field = DTCursorTextField::textFieldWithPlaceHolder("Your name", "Helvetica", 30);
    field->setPosition(320, 600);
    field->setLimitNum(5);
    scene()->addChild(field);
    drag({320, 600}, {350, 600});
    EXPECT_NE(KeyboardDispatcher::shared()->getAttached(), field);
    touch(field);
    EXPECT_EQ(KeyboardDispatcher::shared()->getAttached(), field);
    field->setIsPsw(true);
    // Here the limit of 5 counts bytes: 王 takes 3 in UTF-8 and "ab" takes 2, so the "c" finds no
    // room.
    type("王ab");
    type("c");
    EXPECT_STREQ(field->getString(), "王ab");
    // The qualified call goes past the field's own getString() to the text the label draws, which
    // has a star for each byte, not for each letter.
    EXPECT_STREQ(static_cast<SystemLabel*>(field)->SystemLabel::getString(), "*****");
    // Erasing goes by letters, so three steps empty the field, and the placeholder then shows as
    // plain text even in password mode.
    erase(3);
    EXPECT_STREQ(static_cast<SystemLabel*>(field)->SystemLabel::getString(), "Your name");
    touch({100, 100});
    EXPECT_NE(KeyboardDispatcher::shared()->getAttached(), field);
}
