#pragma once

#include "kit/Server.h"
#include "kit/Screen.h"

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

    /** Makes a view, shows it and, when pictures are wanted, draws it under its class's name. */
    template <class View, class... Args>
    View* open(Args&&... args)
    {
        View* view = View::create(std::forward<Args>(args)...);
        EXPECT_TRUE(view) << "no view";
        if (view)
            present(view, nameOf(typeid(*view)));
        return view;
    }

    /** What the core asked of the shell: the arguments of each call of that name, joined by "|". */
    std::vector<std::string> asked(const std::string& name) const;

    Server server;

    void begin() override;
    void beforeFrame() override;
    /** Puts an opened view on the screen. */
    virtual void show(Node* view);

private:
    /** As after the loading scene: connected, and the log-in data are there. */
    void logIn();
    static std::string nameOf(const std::type_info& type);
    void present(Node* view, const std::string& name);

    std::filesystem::path m_folder;
};
