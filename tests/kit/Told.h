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

/** What the callbacks of commands hear. */
class CommandOutcome : public RefObject
{
public:
    /** Sends the command. */
    static CCSafeObject<CommandOutcome> of(CommandBase* command)
    {
        CCSafeObject<CommandOutcome> outcome = new CommandOutcome;
        outcome->release();
        outcome->listenTo(command)->sendAndRelease();
        return outcome;
    }
    /** Hears this one, too. */
    CommandBase* listenTo(CommandBase* command)
    {
        command->setSuccessCallback(ObjectCallback::create(this, &CommandOutcome::succeed));
        command->setFailCallback(ObjectCallback::create(this, &CommandOutcome::fail));
        return command;
    }

    std::vector<int> codes;
    /** "success" or "failure", a code other than 0, "with data"; several are joined by ", ". */
    std::string heard;
    CCSafeObject<RefObject> data; // the last one

private:
    void succeed(RefObject* result) { note("success", result); }
    void fail(RefObject* result) { note("failure", result); }
    void note(const char* callback, RefObject* object)
    {
        auto* result = static_cast<NetResult*>(object);
        codes.push_back(result->getErrorCode());
        data = result->getData();
        heard += (heard.empty() ? "" : ", ") + std::string(callback);
        if (codes.back() != NetResult::success)
            heard += " " + std::to_string(codes.back());
        if (data)
            heard += " with data";
    }
};
