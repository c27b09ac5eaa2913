package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/** The alliance's sea monsters. Others join the player's hunt one after the other; then the monster falls. */
public final class SeaMonsters extends Feature
{
    private static final Duration STAY = Duration.ofHours(2);
    private static final Duration UNTIL_NEXT_SHIP = Duration.ofSeconds(8);
    private static final Duration REPAIR = Duration.ofMinutes(10);
    private static final List<String> OTHERS = List.of("Mirela", "Tobren", "Isolde", "Garran");
    private static final int SHIP = 21000; // its strength, in the tables
    private static final List<String> REWARDS = List.of("rewardItem1", "rewardItem2", "rewardItem3");

    private final List<Doc> monsters = new ArrayList<>();
    private int hunt;      // raised whenever the player joins or leaves: what was planned for the former one is void
    private long fallTime; // of the monster that his fleet attacks

    @Override
    protected void register()
    {
        onNewDay(() -> {
            user().set("krakenCnt", 0);
            tellHunts();
        });
        onMembership(() -> {
            hunt++;
            monsters.clear();
        });
        on("al.kraken.open.panel", params -> list());
        on("al.kraken.info", params -> monsters().get(0));
        on("al.kraken.apply", this::join);
        on("al.kraken.reward", this::collect);
    }

    private List<Doc> monsters()
    {
        monsters.removeIf(monster -> !isAttacked(monster) && monster.number("fleetime") * 1000 <= now());
        if (monsters.isEmpty())
        {
            for (Doc kind : rows("seamonster"))
            {
                int place = monsters.size();
                List<Doc> crew = new ArrayList<>();
                sailors().limit(place).forEach(crew::add);
                monsters.add(Doc.of("uid", newUuid("monster"), "tempid", kind.integer("id"), "level", place, "state", 0,
                                    "fleetime", now() / 1000 + STAY.toSeconds() + place, "userArr", crew));
            }
        }
        return monsters;
    }

    /** The player's allies; in a small alliance others come along, who bear none of their names. */
    private Stream<Doc> sailors()
    {
        List<Doc> allies = isMember() ? feature(Alliances.class).allies() : List.of();
        Set<String> names = new HashSet<>(List.of(user().text("name")));
        return Stream.concat(allies.stream().map(one -> one.pick("uid", "name", "pic", "picVer")),
                             OTHERS.stream().map(SeaMonsters::sailor))
            .filter(one -> names.add(one.text("name")));
    }

    private static Doc sailor(String name)
    {
        return Doc.of("uid", "1000002-" + name, "name", name, "pic", "", "picVer", 0);
    }

    private Doc list()
    {
        monsters().stream().filter(SeaMonsters::isAttacked).forEach(monster ->
            monster.set("curhp", Math.max(1, (long) ((fallTime - now()) / 1000.0 * damageOf(monster)))));
        return Doc.of("list", monsters());
    }

    private static boolean isAttacked(Doc monster)
    {
        return monster.integer("state") == 1;
    }

    private Doc kindOf(Doc monster)
    {
        return row(monster.text("tempid"));
    }

    /** A second, by the whole fleet: as the game reckons it. */
    private double damageOf(Doc monster)
    {
        return row(SHIP).real("attack") / row(SHIP).real("frequency") * monster.list("userArr").size();
    }

    // The hunt

    private Doc join(Doc params)
    {
        Doc monster = found(Doc.find(monsters(), "uid", params.text("uuid")));
        if (monster.find("userArr", "uid", uid()) != null)
        {
            return params.pick("uuid");
        }
        require(isMember() && user().integer("krakenCnt") < user().integer("krakenMaxCnt"));
        require(monsters().stream().noneMatch(SeaMonsters::isAttacked) && user().number("nexttime") * 1000 <= now());
        monsters.forEach(each -> each.list("userArr").removeIf(one -> one.text("uid").equals(uid())));
        monster.list("userArr").add(user().pick("uid", "name", "pic", "picVer"));
        int joined = ++hunt;
        after(UNTIL_NEXT_SHIP, () -> gather(monster, joined));
        return params.pick("uuid");
    }

    private void gather(Doc monster, int joined)
    {
        if (joined != hunt || !monsters().contains(monster))
        {
            return;
        }
        List<Doc> crew = monster.list("userArr");
        if (crew.size() < kindOf(monster).integer("reqnum"))
        {
            sailors().filter(one -> crew.stream().noneMatch(aboard -> aboard.text("name").equals(one.text("name"))))
                .findFirst().ifPresent(crew::add);
            after(UNTIL_NEXT_SHIP, () -> gather(monster, joined));
        }
        else
        {
            monster.set("state", 1);
            fallTime = now() + (long) (kindOf(monster).real("baseHP") / damageOf(monster) * 1000);
            at(fallTime, () -> fall(monster, joined));
        }
        push("push.AllianceKraken.info", list());
    }

    private void fall(Doc monster, int joined)
    {
        if (joined != hunt)
        {
            return;
        }
        monsters.remove(monster);
        user().add("krakenCnt", 1);
        user().set("rewardid", monster.integer("tempid")).set("quality", kindOf(monster).integer("quality"));
        user().set("nexttime", (now() + REPAIR.toMillis()) / 1000);
        tellHunts();
        push("push.AllianceKraken.info", list());
    }

    private void tellHunts()
    {
        push("push.kraken.reward", user().pick("rewardid", "quality", "nexttime", "krakenCnt", "krakenMaxCnt"));
    }

    private Doc collect(Doc params)
    {
        int kind = user().integer("rewardid");
        user().set("rewardid", 0);
        return kind == 0 ? Doc.of("rewardid", 0) : Doc.of("rewardid", 0, "reward", grant(promisedBy(row(kind))));
    }

    /** The items that the monster's panel shows, by their pictures. */
    private Goods promisedBy(Doc kind)
    {
        Goods all = Goods.NONE;
        for (String reward : REWARDS)
        {
            String[] parts = kind.text(reward).split(",");
            Doc item = Doc.find(rows("goods"), "icon", parts[0]);
            if (item != null && parts.length > 1)
            {
                all = all.and(Goods.item(item.integer("id"), Math.max(1, Long.parseLong(parts[1]))));
            }
        }
        return all;
    }
}
