/*
 * Shows the fields in which players write, then the bubbles and drops that come and go by
 * themselves. begin() lays the stage for both tests; the helpers put things on it and return them,
 * so that a call can go on with the node just placed. The first test writes into the fields and
 * then touches two of them, with a picture after each step. The second clears the stage between
 * its two pictures.
 */
#include "Ext/GUI/CCEditLabel.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/DTCursorTextField.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ParticleController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/KeyboardDispatcher.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "view/guiExt/DropRdCCB.h"
#include "view/guiExt/DropSacrificeAnim.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/guiExt/FlyCBuildView.h"
#include "view/popup/alliance/AllianceIntroTip.h"

/** Where players write, and what the game tells them in passing. */
class InputGallery : public Game
{
protected:
    void begin() override
    {
        // Has to come first: the scene is used right below.
        Game::begin();
        ParticleController::initParticle();
        stage = LayerColor::create({30, 40, 55, 255});
        scene()->addChild(stage);
    }
    template <class T>
    T* place(T* node, float x, float y)
    {
        node->setPosition(x, y);
        stage->addChild(node);
        return node;
    }
    void heading(const char* text, float y)
    {
        CCLabelQJ* label = CCLabelQJ::create(text, 20);
        label->setColor({150, 180, 210});
        label->setAnchorPoint({0, 0.5f});
        place(label, 40, y);
    }
    // lines is the height it starts with, mostLines how far it may grow: the letter below starts
    // with 2 of at most 6.
    InputFieldMultiLine* field(const Size& size, int lines, int mostLines)
    {
        auto* made = InputFieldMultiLine::create(size, "UI_Alliance_TextBox.png", 24);
        made->setShowLineNum(mostLines);
        made->setLineNumber(lines);
        made->setFontColor({63, 44, 27});
        return made;
    }
    void bubble(AllianceIntroTip_Direction direction, const char* text, float x, float y)
    {
        place(Sprite::createWithSpriteFrameName("icon_exp.png"), x, y)->setScale(0.6f);
        // Indexed by the direction, so the order of the entries has to follow the values of the
        // enum. A bubble above an icon at (160, 900) is put at (160, 945).
        const Point away[] = {{0, 45}, {0, -45}, {-45, 0}, {45, 0}};
        place(AllianceIntroTip::createAutoAdjust(direction, text, 200, 0), x + away[direction].x,
              y + away[direction].y);
    }

    LayerColor* stage = nullptr;
};

TEST_F(InputGallery, ShowsWherePlayersWrite)
{
    heading("A field that waits for the first letter", 1100);
    place(field({560, 40}, 1, 1), 40, 1045)->setPlaceHolder("Tap here to write a message");

    heading("Two lines that became three", 1010);
    InputFieldMultiLine* letter = place(field({560, 70}, 2, 6), 40, 845);
    // The text goes to the keyboard's dispatcher and not to the field, so the field has to be
    // listening before it comes.
    letter->openIME();
    KeyboardDispatcher::shared()->insertText("To all members: tonight we march on the northern fortress "
                                             "together.\nBring your archers, and be ready");
    pass(200ms);

    heading("Text with an input bar above the keyboard", 800);
    auto* edit = place(CCEditText::create({560, 70}, "UI_Alliance_TextBox.png", true, true), 40, 810);
    edit->setFontColor({122, 66, 0});
    edit->setText("The new map is beautiful. Could the fog clear a little faster?");

    heading("A name, a password, a label with a dialog", 660);
    auto* name = place(DTCursorTextField::textFieldWithPlaceHolder("Your name", "Helvetica", 28), 130, 620);
    name->onTextFieldInsertText(name, "Eleanor");
    auto* password =
        place(DTCursorTextField::textFieldWithPlaceHolder("Password", "Helvetica", 28), 300, 620);
    // Set before the text, so that the letters are hidden from the first one.
    password->setIsPsw(true);
    password->onTextFieldInsertText(password, "secret");
    place(CCEditLabel::create({180, 34}, 0, {}), 500, 620)->setString("North Watch");
    picture("inputs");

    touch({300, 770});
    pass(300ms);
    picture("inputs_bar");
    // The same touch again, once the picture of the bar is taken and before the dialog is asked
    // for.
    touch({300, 770});

    // The place of the label "North Watch", which opens its dialog.
    touch({500, 620});
    pass(300ms);
    picture("inputs_dialog");
}

TEST_F(InputGallery, ShowsWhatPassesByItself)
{
    bubble(tipAbove, "Tap here to help your allies.", 160, 900);
    bubble(tipBelow, "Tap here to help your allies.", 480, 1040);
    bubble(tipLeft, "Your troops wait here.", 420, 780);
    bubble(tipRight, "A short one", 160, 680);

    auto* titled = place(FlyCBuildTitleView::create(), 320, 470);
    titled->onShowInfo("Barracks level 7", 1250, 380);
    place(DropRdCCB::create(5), 320, 120);
    pass(1s);
    picture("bubbles");

    // Takes away the bubbles but keeps the stage itself, which the next lines fill again.
    stage->removeAllChildren();
    place(DropSacrificeAnim::create(0, 10), 320, 700);
    // A negative number, to show a loss of power and not a gain.
    place(FlyCBuildView::create(), 320, 560)->onShowPowerInfo(-250);
    place(DropRdCCB::create(3), 0, 0)->onPlayDrop();
    pass(1500ms);
    picture("drops");
}
