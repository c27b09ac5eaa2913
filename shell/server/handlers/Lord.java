package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;

/** What the lord's skills and the equipment he wears add to an effect, counted as the game counts it. */
public final class Lord extends Feature
{
    private static final int PASSIVE = 0; // a skill's "type"
    private static final int MOST_PROPERTIES = 4;

    @Override
    protected void register()
    {
        onEffect(this::ofSkills);
        onEffect(this::ofEquipment);
    }

    private static List<String> listOf(Doc row, String key)
    {
        return List.of(row.text(key).split("\\|"));
    }

    private double ofSkills(int effect)
    {
        double sum = 0;
        for (Doc general : player().list("userGenerals"))
        {
            for (Doc tree : general.list("ability"))
            {
                sum += rows("sk").stream().mapToDouble(skill -> share(skill, tree.integer(skill.text("id")), effect)).sum();
            }
        }
        return sum;
    }

    private static double share(Doc skill, int level, int effect)
    {
        int index = listOf(skill, "para1").indexOf(String.valueOf(effect));
        if (level < 1 || index < 0 || skill.integer("type") != PASSIVE)
        {
            return 0;
        }
        double value = skill.groups("base").get(index)[0] + (level - 1) * skill.groups("add").get(index)[0];
        return skill.integer("type_value") == 0 ? value / 100 : value;
    }

    private double ofEquipment(int effect)
    {
        double sum = 0;
        for (Doc piece : player().list("equip"))
        {
            for (int property = 1; piece.integer("on") == 1 && property <= MOST_PROPERTIES; property++)
            {
                Doc kind = row(piece.text("itemId"));
                if (listOf(kind, "para" + property).contains(String.valueOf(effect)))
                {
                    sum += kind.real("num" + property);
                }
            }
        }
        return sum;
    }
}
