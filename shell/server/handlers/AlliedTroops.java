package server.handlers;

import java.time.Duration;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Troops;

/** When an army marches on the player's city, an ally sends soldiers to his embassy. They stay until he sends them home. */
public final class AlliedTroops extends Feature
{
    private static final String KIND = "107001";
    private static final double SHARE = 0.1; // of the enemy's soldiers, with the allies who are there already

    private final Set<String> answered = new HashSet<>(); // marches

    @Override
    protected void register()
    {
        happens("reinforcement", params -> reinforce());
        feature(Stories.class).pastime("reinforcement", Duration.ZERO);
    }

    private void reinforce()
    {
        OthersMarches marches = feature(OthersMarches.class);
        AllianceManagement embassy = feature(AllianceManagement.class);
        Doc city = marches.ownCity();
        Doc threat = found(marches.expected().stream()
                               .filter(one -> List.of(Warbands.ARMY, Warbands.RALLY).contains(one.integer("type")))
                               .filter(one -> one.integer("defXy") == city.integer("i") && !answered.contains(one.text("uuid")))
                               .findFirst().orElse(null));
        long present = embassy.reinforcements().stream().mapToLong(one -> one.number("totalTroops")).sum();
        long lack = Math.round(threat.number("totalTroops") * SHARE) - present;
        long count = Math.min(feature(AllyDefence.class).roomIn(city), lack);
        require(count > 0);
        Doc ally = feature(Allies.class).anybody();
        Troops troops = new Troops().add(row(KIND), count);
        embassy.take(ally.pick("uid", "name", "pic", "picVer")
                         .setAll(Doc.of("uuid", newUuid("help"), "power", (long) troops.sum("power"), "totalTroops", count,
                                        "soldiers", troops.byKind("armyId", "count"), "generals", List.of())));
        List<String> lines = data("alliance").texts("reinforced");
        feature(Chats.class).say(ally, lines.get(answered.size() % lines.size())
                                           .replace("{0}", threat.text("name")).replace("{1}", String.valueOf(count)));
        answered.add(threat.text("uuid"));
    }
}
