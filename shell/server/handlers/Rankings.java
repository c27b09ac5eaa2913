package server.handlers;

import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import java.util.stream.IntStream;
import server.Doc;
import server.Feature;

/** The kingdom's rankings. Nobody but the player moves in them. */
public final class Rankings extends Feature
{
    private Doc content;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("alliance").doc("rankings"));
        on("server.rank", params -> players("power", "serverRanking", "selfRanking"));
        on("kill.rank", params -> players("armyKill", "serverRanking", "selfRanking"));
        on("building.rank", params -> playersByLevel("castle"));
        on("level.rank", params -> playersByLevel("level"));
        on("dragon.rank.get", params -> Doc.of("self", 0, "ranks", content.list("dragons")));
        on("alliance.rank", params -> alliances("fightpower", "allianceRanking"));
        on("kill.al.rank", params -> alliances("armyKill", "allianceRanking"));
        on("alliance.holdtile.rank", params -> {
            Doc reply = alliances("holdTileNum", "rank");
            reply.list("rank").stream()
                .filter(one -> one.text("uid").equals(ownAlliance()))
                .forEach(own -> reply.set("selfTileNum", own.integer("holdTileNum")));
            return reply;
        });
    }

    /** What the rankings tell of a player: "power", "armyKill", "level" and "castle"; nothing of most. */
    Doc figuresOf(String uid)
    {
        Doc row = content.find("players", "uid", uid);
        return row == null ? new Doc() : row.pick("power", "armyKill", "level", "castle");
    }

    /** Who is known from the rankings alone; null for anybody who is in none. */
    Doc lord(String uid)
    {
        Doc row = content.find("players", "uid", uid);
        return row == null ? null : row.pick("uid", "name", "pic", "abbr");
    }

    private String ownAlliance()
    {
        return user().text("allianceId");
    }

    private static Doc ranked(List<Doc> all, String key, String uid, String listKey, String placeKey)
    {
        List<Doc> rows = all.stream().sorted(Comparator.comparing((Doc row) -> -row.number(key))).toList();
        int place = IntStream.range(0, rows.size()).filter(i -> rows.get(i).text("uid").equals(uid)).findFirst().orElse(-1);
        return Doc.of(listKey, rows, placeKey, place + 1);
    }

    private Doc players(String key, String listKey, String placeKey)
    {
        Doc user = user();
        List<Doc> all = new ArrayList<>(content.list("players").stream().map(Doc::copy).toList());
        Doc own = user.pick("uid", "name", "pic", "picVer")
                      .setAll(Doc.of("power", feature(Profiles.class).power(),
                                     "armyKill", player().doc("playerInfo").number("armyKill"),
                                     "level", user.integer("level"), "castle", castleLevel()));
        if (isMember())
        {
            own.setAll(player().doc("alliance").pick("alliancename", "abbr"));
            all.addAll(allies());
        }
        else
        {
            own.setAll(Doc.of("alliancename", "", "abbr", ""));
        }
        all.add(own);
        return ranked(all, key, user.text("uid"), listKey, placeKey);
    }

    /** Those of the player's alliance who have no row of their own. */
    private List<Doc> allies()
    {
        return feature(Alliances.class).allies().stream()
            .filter(one -> content.find("players", "uid", one.text("uid")) == null)
            .map(one -> one.pick("uid", "name", "pic", "picVer", "power")
                            .setAll(player().doc("alliance").pick("alliancename", "abbr"))
                            .setAll(Doc.of("armyKill", one.number("kills"), "castle", one.integer("mainCityLv"),
                                           "level", Profiles.levelOf(one.text("uid")))))
            .toList();
    }

    private Doc playersByLevel(String key)
    {
        Doc reply = players(key, "serverRanking", "selfRanking");
        reply.list("serverRanking").forEach(row -> row.set("level", row.integer(key)));
        return reply;
    }

    private Doc alliances(String key, String listKey)
    {
        List<Doc> all = feature(Alliances.class).all().stream()
            .map(alliance -> alliance.copy()
                                 .setAll(Doc.of("leader", alliance.text("learderName"), "nums", alliance.integer("curMember"),
                                                "armyKill", feature(Alliances.class).killsOf(alliance),
                                                "holdTileNum", alliance.number("fightpower") / 200_000)))
            .toList();
        return ranked(all, key, ownAlliance(), listKey, "selfRanking");
    }
}
