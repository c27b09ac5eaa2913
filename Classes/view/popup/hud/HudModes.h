#pragma once

/** What the head-up display shows around a panel, in the modes that `UIComponent::showPopupView` takes. */
struct HudModes
{
    enum Mode
    {
        asItWas = -1,
        plainPanel = 0,
        ownTitle = 1, // the panel brings its title
        achievementFinished = 2,
        mailBox = 3,
        store = 4,
        minimap = 5,
        sacrifice = 6,
        merchant = 7,
        eventPanel = 8,
        achievements = 9,
        longJingStore = 10,
        mailReader = 11, // slides in
        bareTitle = 12
    };

    static constexpr HudModes always(Mode mode) { return {mode, mode, mode, mode}; }

    Mode opened = plainPanel;
    Mode slidIn = plainPanel;
    Mode back = plainPanel; // from below another panel
    Mode slidBack = plainPanel;
    Mode gone = asItWas; // by the way back, with no panel below
};
