package server;

import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.TreeMap;

/** The soldiers of one side of a march or a battle. */
public final class Troops
{
    /** Of one kind, whose row of the tables it has. */
    public static final class Company
    {
        public final Doc kind;
        public long num;
        public long lost; // in the last battle, and not among `num`
        public long hurt; // of the lost, those who lie in the hospital
        public long killed; // of the other side's

        private Company(Doc kind, long num)
        {
            this.kind = kind;
            this.num = num;
        }
    }

    public final List<Company> companies = new ArrayList<>();

    public Troops add(Doc kind, long num)
    {
        companies.add(new Company(kind, num));
        return this;
    }

    /** The soldiers of several armies as one: what it loses, they have lost. */
    public static Troops together(List<Troops> armies)
    {
        Troops all = new Troops();
        armies.forEach(army -> all.companies.addAll(army.companies));
        return all;
    }

    public long count()
    {
        return companies.stream().mapToLong(company -> company.num).sum();
    }

    public long lost()
    {
        return companies.stream().mapToLong(company -> company.lost).sum();
    }

    public long hurt()
    {
        return companies.stream().mapToLong(company -> company.hurt).sum();
    }

    public long dead()
    {
        return lost() - hurt();
    }

    public long killed()
    {
        return companies.stream().mapToLong(company -> company.killed).sum();
    }

    /** Of a figure such as "power" or "load". */
    public double sum(String figure)
    {
        return companies.stream().mapToDouble(company -> company.num * company.kind.real(figure)).sum();
    }

    /** In whole units of food for each company, as the game tells it before they set out. */
    public long load(double factor)
    {
        return companies.stream()
            .mapToLong(company -> (long) (float) (company.num * company.kind.real("load") * factor)).sum();
    }

    public long powerLost()
    {
        return (long) companies.stream().mapToDouble(company -> company.lost * company.kind.real("power")).sum();
    }

    /** Of the slowest. */
    public int speed()
    {
        return companies.stream().mapToInt(company -> company.kind.integer("speed")).min().orElse(0);
    }

    public void lose(double share)
    {
        for (Company company : companies)
        {
            company.lost = (long) (company.num * share);
            company.num -= company.lost;
        }
    }

    /** As the map draws them: by infantry, cavalry, archers and engines, with or without those just lost. */
    public List<Doc> byClass(boolean withLost)
    {
        Map<Integer, Doc> classes = new TreeMap<>();
        for (Company company : companies)
        {
            Doc entry = classes.computeIfAbsent((company.kind.integer("arm") - 1) / 2, id -> Doc.of("armId", id));
            entry.add("total", company.num + (withLost ? company.lost : 0));
            entry.add("dead", withLost ? company.lost : 0);
        }
        return List.copyOf(classes.values());
    }

    /** With the names that a message has for the kind and the number. */
    public List<Doc> byKind(String idKey, String numKey)
    {
        return companies.stream().map(company -> Doc.of(idKey, company.kind.text("id"), numKey, company.num)).toList();
    }
}
