#pragma once

#include <string>

class ValueDict;

/** A task of the day. */
class DailyActiveItemInfo
{
public:
    /** Where the task leads the player, and so what `go` is. */
    enum GoType
    {
        toBuilding = 1, // its type
        toHudButton = 2,
        toOtherHudButton = 3,
        toSpecialBuilding = 4
    };

    // From its row of the table, and from the server; both take the keys that are there.
    void initData(ValueDict* attributes);
    void initData(const std::string& taskId);
    void updateData(ValueDict* task, bool fromPush);
    /** Its mark drops in, and its points fly. A locked task keeps that for later. */
    bool isAnnounced() const { return justCompleted && hasCom && !locked; }

    std::string id;
    std::string name;
    std::string pic;
    std::string icon = "Ranking_icon.png";
    std::string target; // a text id, as `desc`
    std::string desc;
    int totalNum = 0;
    int totalTimes = 0; // completions that finish it for the day
    int times = 0;
    int num = 0;
    int point = 0;   // for each completion
    int accept1 = 0; // the main building's level that opens it
    int gotype = 0;
    int go = 0;
    bool hasCom = false; // finished for today
    bool locked = false;
    bool justUnlocked = false; // until the window has shown it, as `justCompleted`
    int desc2 = 0;             // the form of the sentence in `target`
    bool show = false;         // only these are listed and earn points
    bool justCompleted = false;
};
