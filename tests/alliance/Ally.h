#pragma once

#include "Net/command/CommandBase.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/node/Scene.h"
#include "engine/text/SystemLabel.h"
#include "kit/Find.h"
#include "kit/Hud.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

/** Writes down what a command's callbacks hear: "success" or "failure", a code other than 0, "with data". */
class Outcome : public RefObject
{
public:
    void succeeded(RefObject* result) { note("success", result); }
    void failed(RefObject* result) { note("failure", result); }

    std::string heard;
    CCSafeObject<RefObject> data;

private:
    void note(const char* callback, RefObject* object)
    {
        auto* result = static_cast<NetResult*>(object);
        data = result->getData();
        heard += callback;
        if (result->getErrorCode() != NetResult::success)
            heard += " " + std::to_string(result->getErrorCode());
        if (data)
            heard += " with data";
    }
};

/** The player "me", of rank 4 in the alliance "a1". */
class Ally : public HudGame
{
protected:
    void SetUp() override
    {
        HudGame::SetUp();
        player().uid = "me";
        join();
    }
    static void join()
    {
        manager()->enterAlliance(
            serverData(R"({"uid": "a1", "alliancename": "Oakenhold", "abbr": "OAK", "rank": 4})"));
    }
    static void leave()
    {
        player().setAllianceId("");
        own().reset();
    }
    static AllianceManager* manager() { return AllianceManager::getInstance(); }
    static AllianceInfo& own() { return AllianceInfo::own(); }

    CCSafeObject<Outcome> send(CommandBase* command)
    {
        const CCSafeObject<Outcome> outcome = new Outcome;
        outcome->release();
        command->setSuccessCallback(ObjectCallback::create(outcome, &Outcome::succeeded));
        command->setFailCallback(ObjectCallback::create(outcome, &Outcome::failed));
        command->sendAndRelease();
        frame();
        return outcome;
    }
    CCSafeObject<Outcome> exchange(CommandBase* command, const std::string& reply)
    {
        const std::string key = command->getCommand();
        const CCSafeObject<Outcome> outcome = send(command);
        server.replies(key, reply);
        return outcome;
    }

    /** The text of the open dialog, which is closed; "" without one. */
    std::string readDialog()
    {
        auto* dialog = dynamic_cast<YesNoDialog*>(top());
        const std::string text = dialog ? findIn<SystemLabel>(node(dialog, "m_subNode"))->getString() : "";
        PopupViewController::getInstance()->removeAllPopupView();
        return text;
    }
    /** The same of the toast. */
    std::string readHint()
    {
        FlyHint* hint = findIn<FlyHint>(scene());
        if (!hint)
            return "";
        const std::string text = hint->getContent();
        const KeepAlive alive(hint);
        PopupViewController::getInstance()->removePopFlyHint(hint);
        hint->removeFromParent();
        return text;
    }
};
