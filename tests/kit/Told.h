#pragma once

#include "kit/Find.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/CommandBase.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/text/SystemLabel.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/YesNoDialog.h"

/** What the hints say that are shown or wait for their turn, one a line; they go. */
inline std::string takeHints()
{
    std::string said;
    Node* stage = SceneController::getInstance()->getLevelNode(SceneController::levelNotice);
    while (FlyHint* hint = findIn<FlyHint>(stage))
    {
        said += (said.empty() ? "" : "\n") + hint->getContent();
        hint->removeSelf(nullptr);
    }
    return said;
}

/** The same for six seconds, each of which `pass` lets go by: a hint may be gone when they are over. */
template <class Pass>
std::string takeHintsMeanwhile(const Pass& pass)
{
    std::string said;
    for (int second = 0; second < 6; ++second)
    {
        pass();
        said += takeHints();
    }
    return said;
}

/** The texts of the dialog on top, which goes; none without one. */
inline std::vector<std::string> takeDialog()
{
    std::vector<std::string> texts;
    auto* dialog = dynamic_cast<YesNoDialog*>(PopupViewController::getInstance()->getCurrentPopupView());
    for (SystemLabel* label : findAll<SystemLabel>(dialog))
        texts.emplace_back(label->getString());
    PopupViewController::getInstance()->removeAllPopupView();
    return texts;
}

/** What the callbacks of a command hear. */
class CommandOutcome : public RefObject
{
public:
    /** Sends the command. */
    static CCSafeObject<CommandOutcome> of(CommandBase* command)
    {
        auto* outcome = new CommandOutcome;
        outcome->autorelease();
        command->setCallback(ObjectCallback::create(outcome, &CommandOutcome::hear));
        command->sendAndRelease();
        return outcome;
    }

    int code = -1; // until one has run
    CCSafeObject<RefObject> data;

private:
    void hear(RefObject* object)
    {
        auto* result = static_cast<NetResult*>(object);
        code = result->getErrorCode();
        data = result->getData();
    }
};
