#pragma once

#include "kit/Screen.h"
#include "kit/Server.h"

#include <cxxabi.h>
#include <filesystem>

class PopupBaseView;

/**
 * The real core, started as on a telephone: by the shell, on a Java machine inside the test's process, with
 * the local game server behind it. Everything that `Screen` says can be said here too.
 *
 * What a feature adds to the vocabulary (`city.has(...)`) is a class of its own in this folder and a member
 * here.
 */
class Game : public Screen
{
protected:
    void SetUp() override;
    void TearDown() override;

    /**
     * Makes a view, shows it and, when pictures are wanted, draws it under its class's name. A popup lies in
     * the middle, on top of the others.
     */
    template <class View, class... Args>
    View* open(Args&&... args)
    {
        return present(View::create(std::forward<Args>(args)...), &Game::show);
    }
    /** The same for a popup that fills the screen and takes the place of the panel before it. */
    template <class View, class... Args>
    View* openPanel(Args&&... args)
    {
        return present(View::create(std::forward<Args>(args)...), &Game::showPanel);
    }

    /** What the core asked of the shell: the arguments of each call of that name, joined by "|". */
    std::vector<std::string> asked(const std::string& name) const;

    Server server;

    /** Whether the loading scene stays and does its work; else the scene is left empty. */
    virtual bool beginsWithLogIn() const { return false; }
    void begin() override;
    Scene* makeScene() const override;
    bool loadsSheets() const override { return true; }
    void beforeFrame() override;

private:
    template <class View, class Shown>
    View* present(View* view, void (Game::*show)(Shown*))
    {
        EXPECT_TRUE(view) << "no view";
        if (!view)
            return nullptr;
        (this->*show)(view);
        pass(500ms); // whatever flies in has arrived
        picture(nameOf(typeid(*view)));
        return view;
    }
    void show(Node* view);
    void showPanel(PopupBaseView* panel);
    /** As after the loading scene: connected, and the log-in data are there. */
    void logIn();
    static std::string nameOf(const std::type_info& type);
};
