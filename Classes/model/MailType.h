#pragma once

/** The kinds of mails, by the server's numbers. Any other number is a mail of the system. */
struct MailType
{
    enum : int
    {
        sent = 0, // by the player to another
        received = 1,
        battleReport = 4,
        gathering = 5,
        scouted = 6, // by another
        generalTraining = 7,
        scoutReport = 8,
        occupation = 9,
        notice = 10,
        system = 11,
        monsterResearch = 12,
        studio = 13,
        exploration = 14,
        systemNotice = 15,
        announcement = 16,
        allianceInvitation = 17,
        monsterHunt = 18,
        toAlliance = 20, // by a player to all members
        resourceHelp = 21,
        moderatorSent = 23,
        moderatorReceived = 24,
        allianceApplication = 25,
        teleportInvitation = 26,
        allianceKickOut = 27,
        gift = 28,
        textWithArguments = 29,
        worldBoss = 30,
        signInReminder = 31,
        chatRoom = 32,
        applicationRefused = 34,
        heldZone = 42,
        dragonAction = 43,
        clearedFog = 44
    };

    static constexpr bool isModerator(int type) { return type == moderatorSent || type == moderatorReceived; }
    static constexpr bool isNotice(int type)
    {
        return type == notice || type == systemNotice || type == announcement;
    }
};

/** Where the mail box files them. */
struct MailFolder
{
    enum : int
    {
        persons = 0,
        system = 1,
        notices = 2,
        studio = 3,
        reports = 4,
        moderator = 5, // only a moderator has it
        dragons = 6
    };
};

/** The channels of the shell's chat and mail window. */
struct WindowChannel
{
    enum : int
    {
        none = -1,
        kingdom = 0,
        alliance = 1,
        persons = 2,
        chatRoom = 3,
        systemMail = 4
    };
};
