package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;

/**
 * Who rules the kingdom, and what the king may do. The account "king" is the king's; others are ruled by somebody.
 *
 * The war for the throne follows the player's "throneWar": from "st" to "et", in seconds.
 */
public final class Kingdom extends Feature
{
    private static final int HOME = 1; // the player's first kingdom
    private static final int KING = 216000;
    private static final int TREBUCHET = 12;
    private static final int KINGS_IN_PAGE = 10;
    private static final Duration OUTPUT_REST = Duration.ofHours(8);
    private static final String HAS_GIFT = "110117";
    private static final String HOLDS_OFFICE = "holdsOffice";

    private Doc kingdom;
    private final Doc kingsOrders = new Doc(); // the changes that he can make once
    private long outputRestsUntil;
    private final List<Doc> given = new ArrayList<>();

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            kingdom = data("kingdom");
            for (int corner = 0; corner < 4; corner++)
            {
                int x = WorldMap.CENTRE + (corner % 2 == 0 ? -4 : 5);
                int y = WorldMap.CENTRE + (corner / 2 == 0 ? -4 : 5);
                feature(WorldMap.class).put(Doc.of("i", WorldMap.indexOf(x, y), "t", TREBUCHET));
            }
        });

        on("kingdom.officers", params -> isHome(params) ? tellOfficers() : tellForeign(params.integer("serverId")));
        on("kingdom.banner", params -> kingdom.pick("banner"));
        on("kingdom.check.name", params -> Doc.of("success", isFree(params.text("name"))));
        on("cross.server.ls", params -> Doc.of("list", kingdom.list("kingdoms").stream().map(this::tellKingdom).toList()));
        on("kingdom.king.choose", params -> handOver(params.text("uid")));
        on("kingdom.king.exec", params -> {
            require(isKing());
            return switch (params.integer("type"))
            {
                case 0 -> appoint(params.text("uid"), params.integer("posId"));
                case 1 -> dismiss(params.text("uid"), params.integer("posId"));
                case 2 -> changeOnce("chBannerFlag", "banner", params.text("banner"), "push.kingdom.banner");
                case 3 -> rename(params.text("name"));
                case 4 -> changeOutput(params.integer("resType"));
                default -> changeOnce("chThronePicFlag", "thronePic", params.text("palace"), "push.kingdom.throne.pic");
            };
        });

        on("Get.King.Present.Info", params -> Doc.of("List", kingdom.list("gifts")));
        on("Send.King.Present", this::give);
        on("Get.King.Present.Record", params -> Doc.of("kingName", king().text("name"), "kingAbbr", king().text("abbr"),
                                                       "list", given));

        on("act.ls", params -> Doc.of("act", List.of(war().set("t", 0))));
        on("kingdom.throne.info", params -> isHome(params) ? war().setAll(tellHolder()) : new Doc());
        on("kingdom.fight.bulletin", params -> Doc.of("result", kingdom.list("fights").stream()
            .skip(params.integer("start")).limit(params.integer("end") - params.integer("start") + 1L)
            .map(fight -> Json.write(fight.copy().set("time", now() - Duration.ofHours(fight.integer("hoursAgo")).toMillis())))
            .toList()));
        on("Get.FightOfKing.Record", params -> Doc.of("totalPage", 1, "list", kingdom.list("kings").stream()
            .skip((params.integer("page") - 1L) * KINGS_IN_PAGE).limit(KINGS_IN_PAGE)
            .map(king -> king.copy().set("kTime", now() - Duration.ofDays(king.integer("daysAgo")).toMillis()))
            .toList()));
    }

    private boolean isHome(Doc params)
    {
        return !params.has("serverId") || params.integer("serverId") == user().integer("serverId");
    }

    private boolean isKing()
    {
        return user().integer("officer") == KING;
    }

    // Offices

    private Doc king()
    {
        if (!isKing())
        {
            return kingdom.doc("king");
        }
        Doc alliance = player().doc("alliance");
        return user().pick("uid", "name", "pic", "picVer")
            .set("abbr", alliance.text("abbr")).set("alliancename", alliance.text("alliancename"));
    }

    /** The number of the office that this player holds, or an empty text. */
    String officeOf(String uid)
    {
        if (uid.isEmpty())
        {
            return "";
        }
        Doc holder = kingdom.find("officers", "uid", uid);
        return uid.equals(king().text("uid")) ? String.valueOf(KING) : holder == null ? "" : holder.text("positionId");
    }

    /** With its "name" and "banner", as far as it has them. */
    Doc describe(int id)
    {
        return tellKingdom(found(kingdom.find("kingdoms", "id", id)));
    }

    private Doc tellKingdom(Doc other)
    {
        return other.integer("id") != HOME ? other
                                           : other.copy().setAll(kingdom.pick("banner"))
                                                 .setAll(Doc.of("name", kingdom.text("kingdomName"), "abbr", king().text("abbr"),
                                                                "kingName", king().text("name")));
    }

    /** The leader whose alliance has won the throne may leave it to an ally for a while. */
    private Doc handOver(String uid)
    {
        Doc user = user();
        require(feature(Alliances.class).own().integer("rank") == Alliances.LEADER && user.number("relinquishEndTime") > now());
        Doc king = feature(Alliances.class).member(uid).pick("uid", "name", "pic", "picVer")
            .setAll(feature(Alliances.class).own().pick("abbr", "alliancename"));
        Doc former = king();
        push("push.kingdom.officer.cls", Doc.of("o", former.text("name"), "uid", former.text("uid")));
        kingdom.list("officers").removeIf(officer -> officer.text("uid").equals(uid));
        kingdom.set("king", king);
        user.set("relinquishEndTime", 0).set("officer", uid.equals(user.text("uid")) ? String.valueOf(KING) : "");
        push("push.kingdom.officer.add", Doc.of("o", king.text("name"), "uid", uid, "officer", KING));
        push("push.kingdom.king", Doc.of("kingName", king.text("name"), "kingdomName", kingdom.text("kingdomName"),
                                         "allianceName", king.text("alliancename"), "serverId", user.integer("serverId")));
        return new Doc();
    }

    private Doc tellOfficers()
    {
        List<Doc> officers = new ArrayList<>(kingdom.list("officers"));
        Doc flags = Doc.of("chNameFlag", !isKing(), "chBannerFlag", !isKing(), "chThronePicFlag", !isKing());
        officers.add(king().copy().set("positionId", KING).setAll(flags).setAll(kingsOrders).set("time", outputRestsUntil));
        return kingdom.pick("banner", "thronePic", "resIndex")
            .set("kingdomName", kingdom.text("kingdomName") + "#" + HOME) // as the king's panel shows a new one
            .set("officers", officers);
    }

    /** Of another kingdom one hears only of its king. */
    private Doc tellForeign(int id)
    {
        Doc other = kingdom.find("kingdoms", "id", id);
        if (other == null || !other.has("kingName"))
        {
            return new Doc();
        }
        return Doc.of("kingdomName", other.text("name"), "officers",
                      List.of(kingOf(other).setAll(Doc.of("positionId", KING, "alliancename", other.text("abbr")))));
    }

    /** The player knows no more than his name, by which letters find him, too. */
    private Doc kingOf(Doc realm)
    {
        Doc king = realm.integer("id") == HOME
            ? kingdom.doc("king").copy()
            : Doc.of("uid", "player-" + realm.text("kingName"), "name", realm.text("kingName"), "pic", "g008");
        return king.set("serverId", realm.integer("id"));
    }

    /** Null for everybody but the kings. */
    Doc kingWith(String uid)
    {
        return kingdom.list("kingdoms").stream()
            .filter(realm -> realm.has("kingName")).map(this::kingOf)
            .filter(king -> king.text("uid").equals(uid)).findFirst().orElse(null);
    }

    private Doc appoint(String uid, int office)
    {
        require(kingdom.find("officers", "positionId", office) == null);
        require(officeOf(uid).isEmpty(), HOLDS_OFFICE);
        Doc holder = person(uid).set("positionId", office);
        kingdom.list("officers").add(holder);
        push("push.kingdom.officer.add", Doc.of("o", holder.text("name"), "uid", uid, "officer", office));
        return holder.copy().set("posId", office);
    }

    private Doc dismiss(String uid, int office)
    {
        Doc holder = found(kingdom.find("officers", "positionId", office));
        require(holder.text("uid").equals(uid));
        kingdom.list("officers").remove(holder);
        push("push.kingdom.officer.cls", Doc.of("o", holder.text("name"), "uid", uid));
        return new Doc();
    }

    /** Whoever has a city on the map, or can be searched. */
    private Doc person(String uid)
    {
        Doc lord = feature(WorldMap.class).lord(uid);
        return (lord != null ? lord : feature(Alliances.class).player(uid)).pick("uid", "name", "pic", "picVer", "abbr");
    }

    // The kingdom

    private boolean isFree(String name)
    {
        return !name.isBlank() && !name.equalsIgnoreCase(kingdom.text("kingdomName"));
    }

    private Doc rename(String name)
    {
        require(isFree(name));
        return changeOnce("chNameFlag", "kingdomName", name, "push.kingdom.name");
    }

    private Doc changeOnce(String flag, String key, String value, String news)
    {
        require(!kingsOrders.has(flag) && !value.isEmpty());
        kingsOrders.set(flag, true);
        kingdom.set(key, value);
        push(news, Doc.of("kingName", king().text("name"), "serverId", user().integer("serverId"),
                          "name", value, "banner", value));
        return new Doc();
    }

    /** Another field of it appears near the city. */
    private Doc changeOutput(int resource)
    {
        require(now() >= outputRestsUntil);
        outputRestsUntil = now() + OUTPUT_REST.toMillis();
        kingdom.set("resIndex", resource);
        int place = feature(CityMoves.class).placeNearCity(8);
        feature(WorldMap.class).put(Doc.of("i", place, "t", WorldMap.FIELD, "t1", String.valueOf(resource), "l", 3, "v", 30000,
                                           "st", now() / 1000, "rt", now() / 1000 + Duration.ofDays(1).toSeconds()));
        push("push.kingdom.res", Doc.of("kingName", king().text("name"), "resType", resource));
        return Doc.of("points", Json.write(List.of(Doc.of("i", place, "t", WorldMap.FIELD))));
    }

    // Gifts

    private Doc give(Doc params)
    {
        Doc gift = found(kingdom.find("gifts", "presentId", params.text("presentId")));
        require(isKing() && gift.integer("usedCount") < gift.integer("total"));
        Doc receiver = person(params.text("toUserId"));
        require(given.stream().noneMatch(one -> one.text("uid").equals(receiver.text("uid"))), HAS_GIFT);
        gift.add("usedCount", 1);
        given.add(0, Doc.of("uid", receiver.text("uid"), "toUserName", receiver.text("name"), "abbr", receiver.text("abbr"),
                            "pDialogId", gift.text("pDialogId"), "sendTime", now() / 1000));
        if (receiver.text("uid").equals(king().text("uid")))
        {
            feature(Mails.class).deliver(text("mailKingGift"), text("mailKingGiftText"), Goods.promisedIn(gift.list("reward")));
        }
        return new Doc();
    }

    // The war for the throne

    private Doc war()
    {
        return player().doc("throneWar").pick("opt", "st", "et");
    }

    private Doc tellHolder()
    {
        Doc king = king();
        return king.pick("uid", "name", "pic", "picVer").set("allianceName", king.text("alliancename"))
            .set("allianceIcon", "Tree").set("currSoldiers", 42000).set("maxSoldiers", 60000);
    }
}
