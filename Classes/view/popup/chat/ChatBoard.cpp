/*
 * Holds helpers for screens that show chat rows: one builds the input field, one supplies a row
 * for a list, and one returns the running scene to its place. They keep no state of their own.
 */
#include "view/popup/chat/ChatBoard.h"

#include "Ext/GUI/InputFieldMultiLine.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "view/popup/chat/ChatCell.h"
#include "view/shapes/ListView.h"

InputFieldMultiLine* addChatInput(Node* holder, const Size& size)
{
    constexpr int longestMessage = 500;
    InputFieldMultiLine* input = InputFieldMultiLine::create(size, "UI_Alliance_TextBox.png", 24);
    input->setAnchorPoint({0, 0});
    input->setMaxChars(longestMessage);
    input->setShowLineNum(6);
    input->setLineNumber(2);
    input->setFontColor({0, 0, 0});
    input->setSwallowsTouches(true);
    input->setMoveFlag(true);
    input->setTouchPriority(1);
    holder->addChild(input);
    return input;
}

ChatCell* chatCell(ListView* list, int channel, int index, const std::string& allianceId)
{
    // A row the list has let go is filled again before a new one is made. The cast is unchecked,
    // so such a list may hold no cells but ChatCell.
    if (auto* cell = static_cast<ChatCell*>(list->dequeueCell()))
    {
        cell->setData(channel, index, allianceId);
        return cell;
    }
    return ChatCell::create(channel, index, nullptr, allianceId);
}

void setSceneDown()
{
    Scene* scene = Director::shared()->getRunningScene();
    // There may be no running scene, and one already at 0 is left alone.
    if (scene && scene->getPositionY() != 0)
        scene->setPositionY(0);
}
