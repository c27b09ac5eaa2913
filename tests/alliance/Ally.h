/*
 * Gives tests a player who is already an officer in an alliance, with shortcuts to join, leave,
 * send commands and read what the screen says. A command is sent and run for a frame, and its
 * outcome is kept so that the test can inspect it after the reply. The readers for dialogs and
 * toasts also remove what they read, so each message is seen once.
 */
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
#include "kit/Told.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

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

    CCSafeObject<CommandOutcome> send(CommandBase* command)
    {
        const CCSafeObject<CommandOutcome> outcome = CommandOutcome::of(command);
        frame();
        return outcome;
    }
    CCSafeObject<CommandOutcome> exchange(CommandBase* command, const std::string& reply)
    {
        /* The name is read before sending, as the command may be gone by the time the reply is
           given. */
        const std::string key = command->getCommand();
        const CCSafeObject<CommandOutcome> outcome = send(command);
        server.replies(key, reply);
        return outcome;
    }

    /** The text of the open dialog, which is closed; "" without one. */
    std::string readDialog()
    {
        auto* dialog = dynamic_cast<YesNoDialog*>(top());
        const std::string text = dialog ? findIn<SystemLabel>(node(dialog, "m_subNode"))->getString() : "";
        closeAll();
        return text;
    }
    /** The same of the toast. */
    std::string readHint()
    {
        FlyHint* hint = findIn<FlyHint>(scene());
        if (!hint)
            return "";
        const std::string text = hint->getContent();
        /* Taking the hint off the controller's list may drop its last other reference, and it is
           still needed for the line after. */
        const KeepAlive alive(hint);
        PopupViewController::getInstance()->removePopFlyHint(hint);
        hint->removeFromParent();
        return text;
    }
};
