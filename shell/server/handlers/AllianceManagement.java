package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** What officers do: the alliance's settings, its members' ranks, orders; and the reinforcements in the own city. */
public final class AllianceManagement extends Feature
{
    private static final int FIRST_RANK_ROW = 7100;
    private static final int LOWEST_RANK_TO_INVITE = 3;
    private static final Duration PATIENCE = Duration.ofDays(7); // with a leader who stays away

    /** From a setting to the right that its change takes. */
    private static final Map<String, String> RIGHTS = Map.of(
        "name", "name", "abbr", "briefname", "icon", "flag", "intro", "slogan", "announce", "announcement", "recruit",
        "recruitment", "castleRestriction", "recruitment", "powerRestriction", "recruitment", "language",
        "alliancelanguage");
    private static final Map<String, String> TITLES = Map.of(
        "rankOne", "rankone", "rankTwo", "ranktwo", "rankThree", "rankthree", "rankFour", "rankfour", "rankFive",
        "rankfive");

    private final List<Doc> reinforcements = new ArrayList<>();

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            if (isMember() && feature(Buildings.class).levelOf(AllianceHelp.EMBASSY) > 0)
            {
                reinforcements.addAll(data("alliance").list("reinforcements"));
                settle(defenders()); // their power is that of their soldiers
            }
        });
        onMembership(reinforcements::clear);
        on("al.attr", this::change);
        on("al.rankname.set", params -> {
            require(may("rankname"));
            TITLES.forEach((asked, kept) -> {
                if (!params.text(asked).isEmpty())
                {
                    own().set(kept, params.text(asked));
                }
            });
            return new Doc();
        });

        on("al.setrank", this::changeRank);
        on("al.kick", params -> {
            Doc member = alliances().member(params.text("playerId"));
            require(may("kick") && member.integer("rank") < own().integer("rank"));
            alliances().remove(member);
            feature(AllianceStores.class).forget(member.text("uid"));
            feature(Marches.class).recallFromCity(member.integer("pointId"));
            reinforcements.removeIf(one -> one.text("uid").equals(member.text("uid")));
            return new Doc();
        });
        on("al.leader.trans", this::handOver);
        on("al.leader.replace", params -> takeOver());
        on("leader.command.send", params -> {
            require(alliances().isManager());
            alliances().member(params.text("uid"));
            return new Doc();
        });
        on("al.invite.move", params -> {
            require(own().integer("rank") >= LOWEST_RANK_TO_INVITE);
            alliances().member(params.text("targetUid"));
            return new Doc();
        });
        on("check.if.storage", params -> {
            return Doc.of("ret", feature(AllianceStores.class).hasStored(params.text("uid")) ? 1 : 0);
        });

        on("al.ref.list", params -> Doc.of("forces", reinforcements.stream().mapToInt(one -> one.integer("totalTroops")).sum(),
                                           "list", reinforcements));
        on("al.ref.return", params -> {
            if (!params.has("teamId"))
            {
                return sendHome(params.text("uuid"));
            }
            feature(Rallies.class).leave(params.text("teamId"), params.text("uuid")); // out of the player's rally
            return new Doc();
        });
        on("al.point.find", params -> findPlace(params.integer("op") == 1));
    }

    /** One of the reinforcements in the city. */
    public Doc sendHome(String uuid)
    {
        require(reinforcements.removeIf(one -> one.text("uuid").equals(uuid)));
        return new Doc();
    }

    /** Those in the city, as members of a rally are told. */
    List<Doc> reinforcements()
    {
        return reinforcements;
    }

    /** An ally's soldiers, as that list has them. */
    void take(Doc army)
    {
        reinforcements.add(army);
    }

    /** The reinforcements as they fight for the city. */
    List<Battles.Army> defenders()
    {
        return reinforcements.stream().map(one -> {
            Troops troops = new Troops();
            one.list("soldiers").forEach(kind -> troops.add(row(kind.text("armyId")), kind.number("count")));
            return new Battles.Army(one.pick("uid", "name", "pic", "picVer"), troops);
        }).toList();
    }

    /** Those same armies have fought, and some of them are no more. */
    void settle(List<Battles.Army> defenders)
    {
        for (int i = 0; i < defenders.size(); i++)
        {
            Troops left = defenders.get(i).troops();
            reinforcements.get(i).setAll(Doc.of("power", (long) left.sum("power"), "totalTroops", left.count(),
                                                "soldiers", left.byKind("armyId", "count")));
        }
        reinforcements.removeIf(one -> one.integer("totalTroops") == 0);
    }

    private Alliances alliances()
    {
        return feature(Alliances.class);
    }

    private Doc own()
    {
        return alliances().own();
    }

    /** Whether the player's rank has that right. */
    boolean may(String right)
    {
        return row(FIRST_RANK_ROW + own().integer("rank")).integer(right) == 1;
    }

    /** The game learns of the change by a push, ahead of the reply. */
    private Doc change(Doc params)
    {
        Doc cost = config("alliance_cost");
        for (String key : RIGHTS.keySet())
        {
            if (!params.has(key))
            {
                continue;
            }
            require(may(RIGHTS.get(key)));
            switch (key)
            {
                case "name" -> pay(Goods.gold(cost.number("k1")));
                case "abbr" -> {
                    pay(Goods.gold(own().integer("abbrRename") == 0 ? 0 : cost.number("k2")));
                    own().set("abbrRename", 1);
                }
                case "icon" -> pay(Goods.gold(cost.number("k3")));
                default -> { }
            }
            own().set(key.equals("name") ? "alliancename" : key, params.get(key));
        }
        push("push.al.update", Doc.of("alliance", own()));
        return params.pick(RIGHTS.keySet().toArray(String[]::new)).set("gold", gold());
    }

    private Doc changeRank(Doc params)
    {
        Doc member = alliances().member(params.text("playerId"));
        int rank = params.integer("rank");
        int highest = own().integer("rank") - 1;
        require(may(rank > member.integer("rank") ? "rankup" : "rankdown"));
        require(rank >= 1 && rank <= highest && member.integer("rank") <= highest);
        member.set("rank", rank);
        return new Doc();
    }

    /** For a city: beside the leader's, or on the ground of a finished fortress. */
    private Doc findPlace(boolean inTerritory)
    {
        int centre = inTerritory ? feature(Territories.class).finishedFortress()
                                 : alliances().member(own().text("learderUid")).integer("pointId");
        return Doc.of("targetPoint", centre == 0 ? -1 : feature(CityMoves.class).placeNear(centre, 4));
    }

    private Doc handOver(Doc params)
    {
        require(own().integer("rank") == Alliances.LEADER);
        Doc heir = alliances().member(params.text("playerId"));
        lead(heir);
        own().set("rank", Alliances.LEADER - 1);
        return Doc.of("alliance", own(), "oldLeaderId", uid(), "oldLeaderRank", Alliances.LEADER - 1);
    }

    private Doc takeOver()
    {
        require(own().integer("rank") > 1 && own().integer("rank") < Alliances.LEADER);
        Doc leader = alliances().member(own().text("learderUid"));
        require(leader.integer("online") == 0 && leader.number("offLineTime") <= now() - PATIENCE.toMillis());
        pay(Goods.gold(config("alliance_cost").number("k7")));
        leader.set("rank", 1);
        lead(user());
        own().set("rank", Alliances.LEADER);
        return Doc.of("alliance", own(), "gold", gold());
    }

    private void lead(Doc leader)
    {
        own().set("learderUid", leader.text("uid")).set("learderName", leader.text("name"));
        if (leader != user())
        {
            leader.set("rank", Alliances.LEADER);
        }
    }
}
