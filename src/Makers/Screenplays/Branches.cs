namespace Nerith.Makers.Screenplays;

/// <summary>
/// Choices, conditions, chances, routines and jumps: everything whose rows name other rows. Each branch begins with the stage as it was
/// before all of them.
/// </summary>
sealed class Branches(Script script, NameResolver names)
{
    /// <summary>What a screenplay has in place of the commands that name other rows.</summary>
    static readonly Dictionary<string, string> words = new()
    {
        ["SEL"] = "choose", ["ACT"] = "option:", ["RAND"] = "chance", ["END"] = "end", ["TAG"] = "label", ["SCENE"] = "scene",
        ["IF"] = "if", ["ELSEIF"] = "elseif", ["ELSE"] = "else", ["ENDIF"] = "end", ["JUMP"] = "goto", ["CALL"] = "call",
    };

    readonly Stack<Block> blocks = [];

    /// <summary>Refuses commands that name other rows: only the build can count these.</summary>
    public static void Refuse(string keyword)
    {
        if (words.TryGetValue(keyword, out var word))
            throw new FormatException($"{keyword} leads to other rows, which only the build can count; write \"{word}\"");
    }

    /// <summary>Refuses what is still open when the script is over.</summary>
    public void RequireEnd()
    {
        if (blocks.TryPeek(out var open))
            throw open.Line.Fault($"this \"{open.Kind}\" is not closed by an \"end\"");
    }

    /// <returns>False if the words are another direction.</returns>
    public bool Take(string[] words)
    {
        switch (words)
        {
            case ["if", .. var condition]:
                Open("if").Link = script.Add("IF", Condition(condition));
                break;
            case ["elseif", .. var condition]:
                NextCase(new Row("ELSEIF", Condition(condition)));
                break;
            case ["else"]:
                NextCase(new Row("ELSE"));
                break;
            case ["random"]:
                Open("random");
                break;
            case ["chance", .. var weight] when weight.Length <= 1:
                Chance(weight is [var number] ? names.Resolve("int", number) : "");
                break;
            case ["routine", var name]:
                Open("routine").Link = script.Add("JUMP");
                Label(name);
                break;
            case ["end"]:
                Close(blocks.TryPop(out var block) ? block : throw new FormatException("there is nothing open to end"));
                break;
            case ["label", var name]:
                Label(name);
                break;
            case ["goto" or "call", var label, .. var condition] when condition is [] or ["if", ..]:
                Go(words[0] == "goto" ? "JUMP" : "CALL", label, condition is [_, .. var test] ? Condition(test) : []);
                break;
            case ["set" or "add", ['$', .., '$'] variable, var value]:
                script.Add(words[0] == "set" ? "SET_PARAM" : "ADD_PARAM", "FLASH", variable, value);
                break;
            default:
                return false;
        }
        return true;
    }

    object[] Condition(string[] words) => words is [var left, var sign, var right]
        ? [left, names.Resolve("==|!=|<|<=|>|>=|C", sign), right]
        : throw new FormatException("a condition reads like \"$trust$ >= 2\"");

    void Label(string name)
    {
        script.Label(name);
        script.State = script.State.Unsure;
    }

    /// <summary>A number in place of a label is another scenario.</summary>
    void Go(string command, string label, object[] condition)
    {
        if (int.TryParse(label, out _))
            script.Add(command, [names.Resolve("scenario", label), .. condition]);
        else
            script.Add(new Row(command, [label, .. condition]), label);
        if (command == "CALL")
            script.State = script.State.Unsure;
    }

    /// <summary>
    /// The texts of all options stand at the head of the block, so their rows are kept free until the options are read.
    /// </summary>
    /// <param name="following">The first words of the lines that follow.</param>
    public void Choose(IEnumerable<string> following)
    {
        var depth = 0;
        var count = 0;
        foreach (var word in following.TakeWhile(word => word != "end" || depth > 0))
        {
            depth += word switch { "choose" or "if" or "random" or "routine" => 1, "end" => -1, _ => 0 };
            count += word == "option:" && depth == 0 ? 1 : 0;
        }
        if (count is < 1 or > 4 || following.First() != "option:")
            throw new FormatException("one to four lines \"option: text\" must follow, the first at once");
        var block = Open("choose");
        block.Texts.AddRange(Enumerable.Range(0, count).Select(_ => script.Add("SEL")));
    }

    public void Option(string text)
    {
        var block = Innermost("choose");
        block.Texts[block.Branches.Count].Parameters = ["", "", "", text];
        Branch(block, new Row("ACT"));
    }

    void Chance(string weight) => Branch(Innermost("random"), new Row("RAND", weight));

    void Branch(Block block, Row head)
    {
        if (block.Branches.Count > 0)
            EndBranch(block);
        block.Branches.Add((script.Next, script.Add(head)));
    }

    void NextCase(Row head)
    {
        var block = Innermost("if");
        if (block.Link!.Command == "ELSE")
            throw new FormatException("nothing comes after \"else\" but \"end\"");
        // The game remembers for one condition only whether it held, so a branch with another inside leaves by a jump.
        if (block.HasInnerCondition)
            block.Exits.Add(script.Add("JUMP"));
        EndBranch(block);
        block.Link.Targets = [script.Next];
        block.Link = script.Add(head);
    }

    void EndBranch(Block block)
    {
        block.After = block.After?.Join(script.State) ?? script.State.Unsure;
        script.State = block.Before;
    }

    void Close(Block block)
    {
        EndBranch(block);
        var end = script.Next;
        script.State = block.After!;
        switch (block.Kind)
        {
            case "if":
                // Without an "else", doing nothing is a branch too.
                if (block.Link!.Command != "ELSE")
                    script.State = script.State.Join(block.Before);
                block.Exits.Add(block.Link);
                script.Add("ENDIF");
                foreach (var outer in blocks)
                    outer.HasInnerCondition = true;
                break;
            case "routine":
                script.State = script.State.Join(block.Before);
                script.Add("END", "TAG");
                block.Link!.Targets = [script.Next];
                break;
            case "choose":
                block.Exits.AddRange(block.Branches.Select(branch => branch.Head));
                block.Texts[0].Targets = [.. block.Branches.Select(branch => branch.Number), end];
                script.Add("END", "SEL");
                break;
            case "random" when block.Branches is [var first, _, ..]:
                block.Exits.AddRange(block.Branches.Skip(1).Select(branch => branch.Head));
                first.Head.Targets = [.. block.Branches.Skip(1).Select(branch => branch.Number), end];
                script.Add("END", "RAND");
                break;
            default:
                throw new FormatException("chance needs two ways or more, each under a line \"chance WEIGHT\"");
        }
        block.Exits.ForEach(row => row.Targets = [end]);
    }

    Block Open(string kind)
    {
        blocks.Push(new(kind, script.Line, script.State));
        return blocks.Peek();
    }

    Block Innermost(string kind) => blocks.TryPeek(out var block) && block.Kind == kind
        ? block
        : throw new FormatException(block is null
            ? $"no \"{kind}\" is open"
            : $"the \"{block.Kind}\" of line {block.Line.Number} is not closed by an \"end\"");

    sealed record Block(string Kind, TextLine Line, StageState Before)
    {
        public StageState? After { get; set; }

        /// <summary>The conditional row that jumps over this block: to the next case, or past a routine.</summary>
        public Row? Link { get; set; }

        public bool HasInnerCondition { get; set; }
        public List<Row> Texts { get; } = [];
        public List<(int Number, Row Head)> Branches { get; } = [];

        /// <summary>The rows that lead to its last row.</summary>
        public List<Row> Exits { get; } = [];
    }
}
