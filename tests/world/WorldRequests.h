/*
 * Lets a test feed the client a made-up reply: the command's outcome is registered, the reply is
 * pushed under the command's own key, and the outcome comes back for checking.
 */
#pragma once

#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Net/command/CommandBase.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/node/Scene.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/PopupBaseView.h"

/** The world, with words for sending requests and for what their replies leave. */
class WorldRequests : public World
{
protected:
    CCSafeObject<CommandOutcome> answer(CommandBase* command, const std::string& params)
    {
        const std::string key = command->getCommand();
        /* Taken before the push, so that the reply finds an outcome already waiting for it; the
           command is not touched afterwards. */
        CCSafeObject<CommandOutcome> outcome = CommandOutcome::of(command);
        push(key, params);
        return outcome;
    }

    size_t hints() const { return findAll<FlyHint>(scene()).size(); }
    static bool dialogShows() { return top(); }
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
};
