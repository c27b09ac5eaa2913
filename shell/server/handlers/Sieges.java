package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** The monsters that besiege the alliance once its leaders call them, and the boss that it can rally against. */
public final class Sieges extends Feature
{
    private static final int LEADING_RANK = 4;
    private static final Duration ROUND = Duration.ofMinutes(5);
    private static final int ROUNDS = 6;
    private static final Duration COUNTING = Duration.ofMinutes(5); // until the rewards
    private static final int TOOK_NO_PART = 0; // how the player has fared
    private static final int BEATEN = 1;
    private static final int HELD_OUT = 2;
    private static final int ALL_KILLS = 900; // of his allies, in each round
    private static final int SIEGE = 8; // as a march, and to the watch tower
    private static final Duration WAY = Duration.ofMinutes(4);
    private static final String SOLDIERS = "107000"; // a monster fights like one of these
    private static final int BATTLE_WITH_MONSTERS = 6;
    private static final int SLAIN_IN_VICTORY = 40; // percent of them, at least
    private static final Duration BOSS_REST = Duration.ofHours(1);
    private static final String BEATEN_ALREADY = "137469";
    // Texts of the mail with the rewards
    private static final String TITLE = "133003";
    private static final String IN_LIST = "mailSiege";
    private static final String STAGE_REACHED = "133059";
    private static final String OWN_RANK = "mailSiegeRank";
    private static final String ALLIANCE_RANK = "mailSiegeAllianceRank";
    // News of it
    private static final int ANNOUNCED = 1;
    private static final int NEXT_WAVE = 2;
    private static final int OVER = 3;

    private long calledAt;
    private long ownKills;
    private int defeats;
    private boolean isBossAwaited;
    private Doc content;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("events").doc("siege"));
        on("monster.siege.activity.info", params -> describe());
        on("monster.siege.reward.info", params -> Doc.of("msReward", content.doc("rewards")));
        on("monster.siege.start", params -> call());
        onMembership(() -> calledAt = 0);
        onLogIn(data -> {
            if (calledAt != 0)
            {
                found(data.find("activity", "id", content.text("event"))).setAll(times());
            }
        });
        on("get.act.boss.point", params -> {
            require(isBossThere(), BEATEN_ALREADY);
            return Doc.of("id", placeOf(WorldMap.BOSS));
        });
        onChange(this::awaitBoss);
    }

    private boolean isBossThere()
    {
        return feature(WorldMap.class).tile(placeOf(WorldMap.BOSS)).integer("t") == WorldMap.BOSS;
    }

    /** Once beaten he comes back. */
    private void awaitBoss()
    {
        if (!isBossAwaited && !isBossThere())
        {
            isBossAwaited = true;
            after(BOSS_REST, () -> {
                isBossAwaited = false;
                feature(WorldMap.class).putBack(placeOf(WorldMap.BOSS));
            });
        }
    }

    private Doc event()
    {
        return found(player().find("activity", "id", content.text("event")));
    }

    private int placeOf(int kind)
    {
        Doc place = found(data("world").find("landmarks", "t", kind));
        return WorldMap.indexOf(place.integer("x"), place.integer("y"));
    }

    private Doc call()
    {
        require(isMember() && player().doc("alliance").integer("rank") >= LEADING_RANK);
        require(calledAt == 0 && now() >= event().number("startTime") && now() < event().number("endTime"));
        calledAt = now();
        ownKills = 0;
        defeats = 0;
        push("push.monster.attack", times().set("type", ANNOUNCED));
        whileCalled(calledAt, () -> sendWave(1));
        for (int round = 2; round <= ROUNDS; round++)
        {
            int wave = round;
            Doc monster = content.list("monsters").get(round % content.list("monsters").size());
            whileCalled(endOfRound(round - 1), () -> {
                push("push.monster.attack", Doc.of("type", NEXT_WAVE, "id", monster.text("monsterId")));
                sendWave(wave);
            });
        }
        whileCalled(endOfRound(ROUNDS), () -> push("push.monster.attack", Doc.of("type", OVER)));
        whileCalled(endOfRound(ROUNDS) + COUNTING.toMillis(), this::reward);
        return Doc.of("pointId", placeOf(WorldMap.MONSTER_CAMP));
    }

    private Doc times()
    {
        return Doc.of("siegeST", calledAt, "siegeET", endOfRound(ROUNDS));
    }

    private long endOfRound(int round)
    {
        return calledAt + ROUND.toMillis() * round;
    }

    /** Unless the player has left the alliance meanwhile. */
    private void whileCalled(long time, Runnable work)
    {
        long call = calledAt;
        at(time, () -> {
            if (calledAt == call)
            {
                work.run();
            }
        });
    }

    // The player's own battles

    private List<Doc> monstersIn(int round)
    {
        return content.list("monsters").stream()
            .map(monster -> monster.copy().set("count", monster.integer("count") * round)).toList();
    }

    /**
     * Those that the event's window tells of come for the player and for an ally nearby, whom he can help. They pass by a
     * city with a shield, or whose lord is at war elsewhere.
     */
    private void sendWave(int round)
    {
        if (feature(ServerWars.class).isAway())
        {
            return;
        }
        if (feature(Statuses.class).shieldEnd() == 0)
        {
            send(round, feature(OthersMarches.class).ownCity());
        }
        Doc ally = feature(AllyDefence.class).nextAlly();
        if (ally != null)
        {
            send(round, ally);
        }
    }

    private void send(int round, Doc city)
    {
        OthersMarches marches = feature(OthersMarches.class);
        Map<String, Long> counts = new LinkedHashMap<>();
        monstersIn(round).forEach(monster -> counts.merge(monster.text("monsterId"), monster.number("count"), Long::sum));
        List<Doc> team = counts.keySet().stream().map(monster -> {
            Doc soldiers = Doc.of("armyId", SOLDIERS, "count", counts.get(monster));
            return Doc.of("monsterId", monster, "soldiers", List.of(soldiers));
        }).toList();
        String leader = team.get(0).text("monsterId");
        Doc wave = Doc.of("monsterLevel", row(leader).integer("level"), "monsterCount", 1);
        Doc camp = feature(WorldMap.class).tile(placeOf(WorldMap.MONSTER_CAMP));
        boolean isOwn = city.integer("i") == marches.ownCity().integer("i");
        long count = counts.values().stream().mapToLong(Long::longValue).sum();
        long call = calledAt;
        Doc look = wave.copy().set("o", text(OthersMarches.MONSTERS));
        Doc march = marches.send(SIEGE, camp, city, WAY, look, monsters -> {
            if (calledAt != call)
            {
                marches.sendHome(monsters);
            }
            else if (isOwn)
            {
                fight(monsters, leader, count);
            }
            else
            {
                fightAtAllys(monsters, leader, count);
            }
        });
        if (isOwn)
        {
            marches.announce(march, wave.copy().setAll(Doc.of("type", SIEGE, "uid", leader, "team", team)));
            feature(Rallies.class).tellOfMonsters(march, leader);
        }
        else
        {
            feature(Rallies.class).tellOfMonsters(march, leader, team);
        }
    }

    private Battles.Army army(Doc march, String leader, long count)
    {
        Doc lord = Doc.of("uid", leader, "name", march.text("o"), "monster", 1, "pointId", march.integer("sp"));
        return new Battles.Army(lord, new Troops().add(row(SOLDIERS), count));
    }

    /** Nothing is plundered, and nothing burns. */
    private void fight(Doc march, String leader, long count)
    {
        Battles battles = feature(Battles.class);
        Battles.Defence defence = battles.defend(army(march, leader, count), List.of(battles.homeGuard()),
                                                 feature(OthersMarches.class).ownCity(), Battles.AT_HOME);
        ownKills += defence.told().number("atkTotal") - defence.told().number("atkRemain");
        defeats += defence.held() ? 0 : 1;
        tell(march, defence);
        end(march, defence);
    }

    /** What the player's soldiers slay there counts for him too. */
    private void fightAtAllys(Doc march, String leader, long count)
    {
        Doc city = feature(WorldMap.class).tile(march.integer("dp"));
        if (!feature(OthersMarches.class).isOfAlly(city) || feature(ServerWars.class).isAway())
        {
            feature(OthersMarches.class).sendHome(march);
            return;
        }
        Battles battles = feature(Battles.class);
        Troops help = feature(Marches.class).defendersAt(city.integer("i"));
        List<Battles.Army> defenders = new ArrayList<>(List.of(battles.guardOf(city)));
        if (help.count() > 0)
        {
            defenders.add(new Battles.Army(battles.ownLord(), help));
        }
        Battles.Defence defence = battles.defend(army(march, leader, count), defenders, city, Battles.ON_MARCH);
        if (defenders.size() > 1)
        {
            ownKills += help.killed();
            feature(Marches.class).tellLosses(city.integer("i"));
            addHelpers(defence.letter().doc("detail"));
            tell(march, defence);
        }
        end(march, defence);
    }

    /** A letter about monsters shows the losses of one army, and the lost power of all. */
    private static void addHelpers(Doc report)
    {
        List<Doc> soldiers = new ArrayList<>(report.list("defReport"));
        report.list("defHelpReport").forEach(helper -> soldiers.addAll(helper.list("armyInfo")));
        report.set("defReport", soldiers);
    }

    private void tell(Doc march, Battles.Defence defence)
    {
        Doc letter = defence.letter().setAll(
            Doc.of("winPercent", SLAIN_IN_VICTORY, "failTimes", defeats, "monsterLevel", march.integer("monsterLevel")));
        letter.doc("detail").set("battleType", BATTLE_WITH_MONSTERS);
        feature(Mails.class).deliver(letter);
    }

    private void end(Doc march, Battles.Defence defence)
    {
        feature(OthersMarches.class)
            .end(march, defence.held() ? "push.monster.siege.def.win" : "push.monster.siege.def.fail", defence.told());
    }

    /** Among the rivals, whose kills grow evenly; 0 for who has slain nobody. */
    private int rankOf(long kills, String rivals, int round)
    {
        long ahead = ((List<?>) content.doc("rivals").get(rivals)).stream()
                         .filter(atEnd -> ((Number) atEnd).longValue() * round / ROUNDS > kills).count();
        return kills == 0 ? 0 : 1 + (int) ahead;
    }

    private long allKills(int rounds)
    {
        return ownKills + (long) ALL_KILLS * rounds;
    }

    /** For each goal that the player and his alliance have reached. */
    private void reward()
    {
        int stage = 0;
        Goods earned = Goods.NONE;
        for (Doc goal : content.doc("rewards").list("gole"))
        {
            if (goal.integer("memberKill") <= ownKills && goal.integer("allianceKill") <= allKills(ROUNDS))
            {
                stage++;
                earned = earned.and(Goods.promisedIn(goal.list("reward")));
            }
        }
        if (stage > 0)
        {
            deliver(earned, STAGE_REACHED, stage);
        }
        rewardRank("memberKill", OWN_RANK, rankOf(ownKills, "players", ROUNDS));
        rewardRank("allianceKill", ALLIANCE_RANK, rankOf(allKills(ROUNDS), "alliances", ROUNDS));
    }

    private void rewardRank(String list, String text, int rank)
    {
        Doc place = content.doc("rewards").list(list).stream()
                        .filter(one -> one.integer("rank") + 1 == rank).findFirst().orElse(null);
        if (place != null)
        {
            deliver(Goods.promisedIn(place.list("reward")), text, rank);
        }
    }

    private void deliver(Goods reward, String text, int reached)
    {
        feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", TITLE, "contents", IN_LIST,
                                            "rewardId", reward.text(), "detail", Doc.of("contents", text + "|" + reached)));
    }

    private Doc describe()
    {
        Doc siege = Doc.of("activityST", event().number("startTime"), "activityET", event().number("endTime"));
        if (calledAt == 0)
        {
            return siege.set("siegeST", 0);
        }
        int round = (int) Math.min(ROUNDS, 1 + (now() - calledAt) / ROUND.toMillis());
        int camp = placeOf(WorldMap.MONSTER_CAMP);
        siege.setAll(times()).set("rewardTime", endOfRound(ROUNDS) + COUNTING.toMillis());
        siege.set("round", round).set("nextRoundTime", round < ROUNDS ? endOfRound(round) : 0);
        siege.set("x", WorldMap.xOf(camp)).set("y", WorldMap.yOf(camp));
        siege.set("userState", defeats > 0 ? BEATEN : ownKills > 0 ? HELD_OUT : TOOK_NO_PART);
        siege.set("userKill", ownKills).set("userRank", rankOf(ownKills, "players", round));
        siege.set("allKill", allKills(round)).set("allRank", rankOf(allKills(round), "alliances", round));
        return siege.set("monsterInfo", monstersIn(round));
    }
}
