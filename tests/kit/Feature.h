#pragma once

#include <map>
#include <memory>
#include <string>

/** What the player owns, each under a name that a failure can show. */
using Belongings = std::map<std::string, std::string>;

/**
 * What a feature tells the kit about itself, in a file of its own in `features/`:
 *
 *     const Feature::Added army({.forget = forget, .own = own});
 */
struct Feature
{
    /**
     * Before and after each game test: forgets what would reach the next test of the process. What a log-out
     * purges is gone already.
     */
    void (*forget)() = nullptr;
    /** Adds its part to `Player::belongings`. */
    void (*own)(Belongings& all) = nullptr;
    /** Adds what else a log-in tells, for `Player` to compare with what the game has believed. */
    void (*told)(Belongings& all) = nullptr;

    struct Added
    {
        explicit Added(const Feature& feature);
    };

    static void forgetAll();
    static Belongings belongings();
    /** The belongings and all else that a log-in tells. */
    static Belongings beliefs();
};

/**
 * Makes a controller that the game never purges as new, at the same address. Whoever retains it, such as the
 * scheduler, must have let go first.
 */
template <class Controller>
void renew(Controller* controller)
{
    std::destroy_at(controller);
    std::construct_at(controller);
}
