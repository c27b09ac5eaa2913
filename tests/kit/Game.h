#pragma once

#include "kit/Screen.h"
#include "kit/Server.h"
#include "view/popup/PopupBaseView.h"

#include <cxxabi.h>
#include <filesystem>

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

    // What there is to see
    /** The popup on top, or null. */
    static PopupBaseView* top();
    /** Fails the test and gives null when another popup is on top. */
    template <class View>
    static View* top()
    {
        auto* view = dynamic_cast<View*>(top());
        EXPECT_TRUE(view) << "another popup is on top";
        return view;
    }
    static int popups();
    /** Whether any wait sign shows. */
    bool isWaiting() const;

    // What a finger does; the game has had that time afterwards
    /** Touches a member of the view. */
    void tap(Node* view, const std::string& member, Seconds time = 1s);
    /** To the question on top. */
    void sayYes(Seconds time = 1s);
    /** Takes all popups away, as a look at another app does. */
    void closeAll(Seconds time = 0s);

    // What the server does; the game has heard it afterwards
    void reply(const std::string& key, const std::string& params);
    void push(const std::string& key, const std::string& params);

    // What happens meanwhile
    /** The clocks of device and server go on together, without a frame. */
    static void wait(Seconds time);
    /** The game stops waiting for the replies that have not come. */
    void giveUp();

    // The shell
    /** What the core asked of it: the arguments of each call of that name, joined by "|". */
    std::vector<std::string> asked(const std::string& name) const;
    /** How its stand-ins behave until the test ends: `setProperty("shell.store", "fail")`. */
    static void setProperty(const std::string& name, const std::string& value);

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

    bool m_awaitsWorkers = true;
};
