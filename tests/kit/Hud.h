/*
 * Marks the city as current without entering it, adds the display and, at the end, removes it
 * before the game is torn down.
 */
#pragma once

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "kit/Game.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

/** The game with its head-up display over an empty city. */
class HudGame : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
        SceneController::getInstance()->addGUI();
        hud = UIComponent::getInstance();
        /* The scene id was set by hand, so the change is announced by hand too, and a frame
           follows. */
        post(PopupViewController::sceneChanged);
        frame();
    }
    void TearDown() override
    {
        SceneController::getInstance()->removeGUI();
        Game::TearDown();
    }
    static GlobalData& data() { return *GlobalData::shared(); }
    static PlayerInfo& player() { return data().playerInfo; }

    UIComponent* hud = nullptr;
};
