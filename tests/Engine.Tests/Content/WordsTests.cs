using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Objects;

namespace Engine.Tests.Content;

[ContentWords("walks")]
public sealed class Walk : SceneComponent
{
    public List<Trick> Tricks = [];
    public float Pace = 1;
    public string Song = "";
}

[Part, ContentPhrases("habits")]
public class Habit : SceneComponent
{
    public List<Habit> Others = [];
    public string Says = "";
}

public sealed class WordsTests : EngineTest
{
    private const string Words = """
        {
          "walks": {
            "jumps": { "Tricks": [{ "type": "JumpTrick", "Strength": "$1" }, { "type": "RollTrick", "Rounds": "$2" }] },
            "rolls": { "Tricks": { "type": "RollTrick", "Rounds": "$" }, "Pace": 3 },
            "hums": { "Song": "Songs/${1}_loud" }
          },
          "habits": { "says": { "type": "Habit", "Says": "$" }, "all": { "type": "Habit", "Others": "$" } },
          "objects": { "walk": { "components": [{ "type": "Walk", "Pace": "$" }] }, "friends": { "children": [{ "name": "$1" }, { "name": "$2" }] } }
        }
        """;

    private SceneObject Load(string text)
    {
        Write("Short.words.json", Words);
        Write("Thing.template.json", text);
        return Resources.Load<SceneObject>("Thing")!;
    }

    [Theory]
    // The behaviours are in the order of the words, before those of the record itself.
    [InlineData("""{ "jumps": [5, 7], "Tricks": [{ "type": "JumpTrick" }], "rolls": 4 }""", "jump 5, roll 7, jump 1, roll 4; 3 ")]
    // Parts whose value isn't given are left out.
    [InlineData("""{ "jumps": 5 }""", "jump 5, roll 2; 1 ")]
    // A value that the record sets itself counts.
    [InlineData("""{ "Pace": 2, "rolls": 1, "hums": "Sailor" }""", "roll 1; 2 Songs/Sailor_loud")]
    public void Short_words_stand_for_what_their_file_says(string walk, string expected)
    {
        var made = Load($$"""{ "components": [{ "type": "Walk", {{walk.TrimStart('{')}}] }""").GetComponent<Walk>()!;
        var tricks = made.Tricks.Select(static trick => trick is RollTrick roll ? $"roll {roll.Rounds}" : $"jump {trick.Strength}");
        Assert.Equal(expected, $"{string.Join(", ", tricks)}; {made.Pace} {made.Song}");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Objects_have_words_too()
    {
        var thing = Load("""{ "friends": ["Ann", "Bob"], "walk": 2, "children": [{ "name": "Cat" }] }""");
        Assert.Equal(2, thing.GetComponent<Walk>()!.Pace);
        Assert.Equal(["Ann", "Bob", "Cat"], thing.Transform.Children.Select(static child => child.SceneObject.Name));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_part_can_be_one_word_which_says_its_type()
    {
        var thing = Load("""{ "components": [{ "type": "Habit", "as": "top", "Others": [{ "all": [{ "says": "one" }, { "says": "two", "as": "second" }] }, "second"] }] }""");
        var top = thing.GetComponent<Habit>()!;
        Assert.Equal(["one", "two"], top.Others[0].Others.Select(static other => other.Says));
        Assert.Same(top.Others[0].Others[1], top.Others[1]);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_file_says_once_what_holds_for_each_row_of_a_table()
    {
        var thing = Load("""
            {
              "rows": { "pups": { "pup": ["Ann", "Bob"], "x": [1, 2], "tag": [null, "Loud"] } },
              "children": [{ "name": "First" }, { "each pups": { "name": "${pup}${row}", "at": ["$x", 0, 0], "tag": "$tag" } }],
              "components": [{ "type": "Walk", "Song": "$other", "Tricks": { "each pups": { "type": "RollTrick", "Rounds": "$x" } } }]
            }
            """);
        Assert.Equal(["First 0 ", "Ann1 1 ", "Bob2 2 Loud"], thing.Transform.Children.Select(static child => $"{child.SceneObject.Name} {child.LocalPosition.X} {child.SceneObject.Tag}"));
        // An object has one value of a name: the last row counts. Gaps for others stay.
        Assert.Equal((2, "$other"), (((RollTrick)thing.GetComponent<Walk>()!.Tricks.Single()).Rounds, thing.GetComponent<Walk>()!.Song));
    }

    [Fact]
    public void A_template_says_once_what_holds_for_all_that_it_is_given()
    {
        Write("Stall.template.json", """{ "takes": { "goods": null, "tag": "Fresh" }, "children": [{ "name": "Roof" }, { "each $goods": { "name": "${what}${row}", "tag": "$tag" } }] }""");
        var thing = Load("""{ "children": [{ "use": "Stall", "name": "Empty" }, { "use": "Stall", "with": { "goods": [{ "what": "Pear" }, { "what": "Fish", "tag": "Old" }] } }] }""");
        Assert.Equal(["Roof ", "Roof ; Pear1 Fresh; Fish2 Old"], thing.Transform.Children.Select(static stall => string.Join("; ", stall.Children.Select(static child => $"{child.SceneObject.Name} {child.SceneObject.Tag}"))));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("""{ "rows": { "pups": { "pup": ["Ann"] } }, "children": [{ "each pupps": { "name": "$pup" } }] }""", "did you mean \"pups\"?")]
    [InlineData("""{ "rows": { "pups": { "pup": ["Ann", "Bob"], "x": [1] } } }""", "has 1 values, others 2")]
    [InlineData("""{ "rows": { "pups": { "row": [0, 1] } } }""", "can't be called \"row\"")]
    [InlineData("""{ "components": [{ "type": "Habit", "Others": [{ "says": "one", "all": [] }] }] }""", "braces of its own")]
    [InlineData("""{ "components": [{ "type": "Walk", "jmups": 5 }] }""", "did you mean \"jumps\"?")]
    [InlineData("""{ "walks": 5 }""", "did you mean \"walk\"?")]
    [InlineData("""{ "components": [{ "type": "Walk", "jumps": [1, 2, 3] }] }""", "\"jumps\" says nothing with \"3\"")]
    public void What_a_word_does_not_mean_is_told(string text, string line)
    {
        Load(text);
        Assert.Contains(line, Assert.Single(Complaints));
    }

    private const string Parade = """
        {
          "needs": ["leader"],
          "takes": { "pace": 4, "song": null, "last": "${leader}_2" },
          "components": [{ "type": "Walk", "Pace": "$pace", "Song": "$song" }],
          "children": [{ "use": "$leader" }, { "name": "$last" }]
        }
        """;

    [Fact]
    public void A_template_is_filled_with_the_values_it_is_given()
    {
        Write("Parade.template.json", Parade);
        Write("Band/Duck.template.json", "{}");
        // Values that aren't given have their defaults, or are left out. A name without a folder means a file beside the one that gives it.
        Write("Band/Both.template.json", """
            { "children": [{ "name": "One", "use": "Parade", "with": { "leader": "Duck" } }, { "name": "Two", "use": "Parade", "with": { "leader": "Duck", "pace": 7, "song": "March" } }] }
            """);
        var both = Resources.Load<SceneObject>("Band/Both")!.Transform.Children.ToArray();
        Assert.Equal([(4, ""), (7, "March")], both.Select(static one => one.GetComponent<Walk>()!).Select(static walk => (walk.Pace, walk.Song)));
        Assert.Equal(["Duck", "Duck_2"], both[1].Children.Select(static child => child.SceneObject.Name));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_a_template_does_not_know_is_for_the_one_it_is_made_of()
    {
        Write("Parade.template.json", """{ "takes": { "pace": 4, "song": "${name}_${id}" }, "components": [{ "type": "Walk", "Pace": "$pace", "Song": "$song" }] }""");
        Write("Loud.template.json", """{ "takes": { "horns": "One" }, "use": "Parade", "children": [{ "name": "$horns" }] }""");
        var thing = Load("""{ "use": "Loud", "id": "loud-thing", "with": { "horns": "Two", "pace": 9 } }""");
        Assert.Equal(("Two", 9, "Thing_loud-thing"), (thing.Transform.Children[0].SceneObject.Name, thing.GetComponent<Walk>()!.Pace, thing.GetComponent<Walk>()!.Song));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("""{ "use": "Parade" }""", "Thing: with: \"Parade\" needs \"leader\"")]
    [InlineData("""{ "use": "Parade", "with": { "leader": "Duck", "pcae": 1 } }""", "Thing > Parade: Parade: with: it does nothing with \"pcae\"; did you mean \"pace\"?")]
    [InlineData("""{ "use": "Parade", "with": { "leader": "Dcuk" } }""", "Thing > Parade: Parade/Object: there is no template or model \"Dcuk\"; did you mean \"Duck\"?")]
    public void What_a_template_cannot_be_filled_with_is_told(string text, string line)
    {
        Write("Parade.template.json", Parade);
        Write("Duck.template.json", "{}");
        Load(text);
        Assert.StartsWith(line, Assert.Single(Complaints).Replace("Error: ", ""));
    }
}
