package server.handlers;

import java.time.Duration;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Feature;

/** What the other members of the player's alliance do of their own accord. */
public final class Allies extends Feature
{
    private static final int[] DONATIONS = {20, 20, 50};   // of progress, in turn
    private static final int[] MERITS = {40, 120, 300};    // contributions that the second, third and fourth rank take

    private final Set<String> warnedOf = new HashSet<>(); // marches
    private int donations;
    private int words;

    @Override
    protected void register()
    {
        happens("donation", params -> donate());
        happens("promotion", params -> promote());
        happens("callForHelp", params -> feature(AllianceHelp.class).askInTurn());
        happens("warning", params -> warn());
        Stories stories = feature(Stories.class);
        stories.pastime("donation", Duration.ofMinutes(2));
        stories.pastime("promotion", Duration.ofMinutes(1));
        stories.pastime("callForHelp", Duration.ofMinutes(10));
        stories.pastime("warning", Duration.ZERO);
    }

    /** One who is there, another each time; refuses when the player is alone. */
    Doc anybody()
    {
        List<Doc> present = feature(Alliances.class).allies().stream().filter(one -> one.integer("online") == 1).toList();
        require(!present.isEmpty());
        return present.get(words++ % present.size());
    }

    private void donate()
    {
        List<Doc> allies = feature(Alliances.class).allies();
        require(!allies.isEmpty());
        if (!feature(AllianceScience.class).researchAsAlly())
        {
            Doc ally = allies.get(donations % allies.size());
            feature(AllianceScience.class).donateAsAlly(ally, DONATIONS[donations++ % DONATIONS.length]);
        }
    }

    /** By the leader, up to the rank below his, and with a letter. */
    private void promote()
    {
        Alliances alliances = feature(Alliances.class);
        int rank = alliances.own().integer("rank");
        require(rank <= MERITS.length && alliances.own().number("accPoint") >= MERITS[rank - 1]);
        Doc leader = alliances.member(alliances.own().text("learderUid"));
        alliances.promote(rank + 1);
        feature(Mails.class).deliver(leader.pick("pic", "picVer")
                                         .setAll(Doc.of("type", Mails.RECEIVED, "fromUid", leader.text("uid"), "fromName",
                                                        leader.text("name"), "alliance", alliances.own().text("abbr"), "title", "",
                                                        "contents", data("alliance").texts("promotions").get(rank - 1))));
    }

    /** Of what marches on the player. */
    private void warn()
    {
        Doc threat = found(feature(OthersMarches.class).expected().stream()
                               .filter(one -> one.integer("type") != Caravans.TRADE && one.integer("defType") == WorldMap.CITY)
                               .filter(one -> !warnedOf.contains(one.text("uuid")))
                               .findFirst().orElse(null));
        List<String> warnings = data("alliance").texts("warnings");
        feature(Chats.class).say(anybody(), warnings.get(warnedOf.size() % warnings.size())
                                                .replace("{0}", threat.text("name")));
        warnedOf.add(threat.text("uuid"));
    }
}
