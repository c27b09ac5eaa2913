#pragma once

#include "kit/Feature.h"
#include "kit/Game.h"

class FunBuildInfo;
class ImperialScene;

/**
 * A new player in the city, who only has fingers. The game has started as on a telephone, and the local
 * server answers from its files.
 *
 * With DRIFT=1 each test ends with a second log-in: what the game has believed of the player must be what it
 * is told then. A test that has played the server itself is left out.
 */
class Player : public Game
{
protected:
    void SetUp() override;
    void TearDown() override;
    bool beginsWithLogIn() const override { return true; }
    void beforeFrame() override;

    // What there is to see
    static ImperialScene* city();
    static FunBuildInfo& record(int buildKey);
    /** Gold, resources, items, buildings, queues, and what each file of `features/` adds. */
    static Belongings belongings() { return Feature::belongings(); }

    // What a finger does
    /** Scrolls the city until the building or empty slot lies in the middle, then taps it. */
    void tapPlace(int key);

    // What happens meanwhile
    /** The game starts over with the loading scene. */
    void logInAgain();
    /** The same, and the server has forgotten all that the player did. */
    void logInAnew();

    /**
     * Runs an errand that sends one command of this key: cut by a log-out, refused, lost, and at last
     * answered. A mishap must leave no wait sign, must not have the command sent again, and must not touch
     * what the player owns.
     *
     * `prepare` leads from a fresh log-in to where the errand can be run. What the errand leaves open stays
     * open for its next run.
     */
    void survivesMishaps(
        const std::string& key, const std::function<void()>& errand,
        const std::function<void()>& prepare = [] {});
    /** The same for an errand that pays or ends a job before the reply: only the next log-in sets that right.
     */
    void survivesMishapsInAdvance(
        const std::string& key, const std::function<void()>& errand,
        const std::function<void()>& prepare = [] {});
    /** For a test that means to leave the game with other beliefs than the server's. */
    void meansToDiffer() { m_agrees = false; }
    /** After a second log-in the game must believe what it has believed before. */
    void compareWithServer();

private:
    void arrive();
    void runMishaps(const std::string& key, const std::function<void()>& errand,
                    const std::function<void()>& prepare, bool isInAdvance);
    static Point whereIs(int key);

    bool m_agrees = true;
};
