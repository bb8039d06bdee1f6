/*
 * Checks the way from JSON files to scene objects and data assets, and back through ContentWriter.
 * Nearly all tests write files, load them and look at the result together with Complaints, where
 * each mistake should give exactly one line. The component Everything has fields of many kinds,
 * and its initial values matter: tests tell a value that was read from one that was left alone by
 * comparing with them. Load writes a template and reads it straight away, so templates that others
 * place have to be loaded or written first.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Content;

public enum Fruit
{
    /// <summary>
    /// Neither value is zero or equal to the member's position, so a default or an index taken for
    /// a value would not pass as a fruit.
    /// </summary>
    Apple = 3,
    Pear = 7,
}

/// <summary>
/// Not an enum, but a class with fixed instances. Content gives the name of the static field, and
/// the reader has to hand out that very instance, as it is compared by reference.
/// </summary>
public sealed class Mood
{
    public static readonly Mood HAPPY = new();
    public static readonly Mood SLEEPY = new();
}

/// <summary>
/// Has no members: a field of this type can take any component that implements it, so the reader
/// must search by interface.
/// </summary>
public interface INamed;

/// <summary>
/// Abstract, so an entry in a list of tricks has to say its own type, and the derived classes show
/// whether it was followed.
/// </summary>
public abstract class Trick
{
    public float Strength = 1;
}

public sealed class JumpTrick : Trick;

public sealed class RollTrick : Trick
{
    public int Rounds = 2;
}

public sealed class Bag : DataAsset
{
    /// <summary>
    /// Starts at 5, so the sizes 3, 7 and 9 in the tests can only come from a file.
    /// </summary>
    public int Size = 5;
    public Bag? Other;
}

/// <summary>
/// Carries one field for each kind of value that the tests read or write. A new field changes what
/// ContentWriter may put out, and its initial value decides whether it is written at all.
/// </summary>
public sealed class Everything : SceneComponent, INamed, IContentHooks
{
    /// <summary>
    /// Private, and yet part of the content because of the attribute. Files use the field's name as
    /// it stands; Speed only lets the tests read it.
    /// </summary>
    [Authored]
    private float m_Speed = 4;

    public Fruit Fruit;
    public Mood Mood = Mood.HAPPY;
    public int Layer;
    public int Mask;
    public Vector3 Way;
    public Color Color;
    public Curve Curve = new();
    public Gradient Colors = new();
    public List<Trick> Tricks = [];
    public Dictionary<Fruit, List<int>> Counts = [];
    public Vector2[][] Outlines = [];
    public SceneObject? Thing;
    public Everything? Friend;
    public INamed? Named;
    public Bag? Bag;
    public List<Bag> Bags = [];
    public AssetReference Asset = new();
    /// <summary>
    /// No file sets this. It has to keep its initial value when read and must not appear in what is
    /// written.
    /// </summary>
    public int[] Untouched = [1, 2];
    public long Long;
    public char Letter = 'a';
    public Vector2Int Spot;
    public Vector3Int Cell;
    public Bounds Box;

    /// <summary>
    /// Counts calls of AfterRead, so it must not be set from a file itself.
    /// </summary>
    [NotAuthored]
    public int Reads;

    public float Speed => m_Speed;

    void IContentHooks.BeforeWrite()
    {
    }

    void IContentHooks.AfterRead() => Reads++;
}

// A component can have the name of something that is none.
public sealed class Nest
{
    private sealed class Everything;
}

public sealed class ContentTests : EngineTest
{
    /// <summary>
    /// The name becomes both the file name and the start of the complaints, which is why expected
    /// lines begin with "Thing: " unless a test chooses another name. The result can be null for a
    /// broken file despite the return type.
    /// </summary>
    private SceneObject Load(string text, string name = "Thing")
    {
        Write($"{name}.template.json", text);
        return Resources.Load<SceneObject>(name)!;
    }

    /// <summary>
    /// A name may be shortened from the left, but only by whole parts between dots.
    /// "ontent.Everything" is also an ending of the full name, yet it cuts through a part and finds
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("Content.Everything", true)]
    [InlineData("Engine.Tests.Content.Everything", true)]
    [InlineData("ontent.Everything", false)]
    [InlineData("Nothing.Everything", false)]
    public void As_much_of_a_name_is_enough_as_tells_it_from_others(string name, bool isKnown)
        => Assert.Equal(isKnown ? typeof(Everything) : null, TypeNames.Find(name, typeof(SceneComponent)));

    [Fact]
    public void A_template_carries_everything()
    {
        // The two bags refer to each other, so each has to be known before the other is complete.
        Write("Bags/Small.asset.json", """{ "type": "Bag", "Other": "Bags/Large" }""");
        Write("Bags/Large.asset.json", """{ "type": "Bag", "Size": 9, "Other": "Bags/Small" }""");
        var thing = Load("""
            {
              // comments are welcome
              "layer": "Default", "tag": "t", "id": "x1", "at": [1, 2, 3], "turn": 90, "size": 2, "active": false,
              "components": [
                { "type": "Everything", "as": "one",
                  "m_Speed": 2.5, "Fruit": "Pear", "Mood": "SLEEPY", "Layer": "IgnoreRaycast", "Mask": ["Default", "IgnoreRaycast"],
                  "Way": [1, 0, 2], "Color": "#ff0000", "Curve": [[0, 0], [1, 4]], "Colors": [[0, "#000"], [1, "#fff"]],
                  "Tricks": [{ "type": "RollTrick", "Rounds": 4 }, { "type": "JumpTrick", "Strength": 3 }],
                  "Counts": { "Pear": [1, 2] }, "Outlines": [[[0, 0], [1, 1]]],
                  "Thing": "Child/Deep", "Friend": "Child#two", "Named": "Child", "Bag": "Bags/Small", "Asset": "Large" },
                { "type": "Everything", "as": "other" }
              ],
              "children": [
                { "name": "Child", "components": ["BoxCollider", { "type": "Everything" }, { "type": "Everything", "as": "two", "Friend": ".#other" }],
                  "children": [{ "name": "Deep" }] }
              ]
            }
            """);
        Assert.Empty(Complaints);
        var all = thing.GetComponents<Everything>();
        var one = all[0];
        var deep = thing.Transform.Find("Child/Deep")!.SceneObject;
        // IgnoreRaycast is layer 2, so the field Layer gets 2. The mask has one bit for each
        // layer: 1 for Default, layer 0, plus 4 for layer 2 makes 5.
        Assert.Equal((2.5f, Fruit.Pear, 2, 5), (one.Speed, one.Fruit, one.Layer, one.Mask));
        Assert.Same(Mood.SLEEPY, one.Mood);
        // Halfway between the keys (0, 0) and (1, 4) the curve gives half of 4.
        Assert.Equal(2, one.Curve.Evaluate(0.5f), 3);
        Assert.Equal(4, Assert.IsType<RollTrick>(one.Tricks[0]).Rounds);
        Assert.Equal([1, 2], one.Counts[Fruit.Pear]);
        Assert.Equal(new Vector2(1, 1), one.Outlines[0][1]);
        Assert.Same(deep, one.Thing);
        // "Child#two" asks for the component with that "as" name, which is the second of its type
        // on Child.
        Assert.Same(deep.Transform.Parent!.GetComponents<Everything>()[1], one.Friend);
        // The reference ".#other" is written on Child but finds a component on the top object, so
        // "." stands for the top of the template and not for the object it is written on.
        Assert.Same(all[1], one.Friend!.Friend);
        // Without a "#" the first fitting component counts; the BoxCollider before it does not
        // implement INamed and is passed over.
        Assert.Same(deep.Transform.Parent!.GetComponents<Everything>()[0], one.Named);
        Assert.Equal(9, one.Bag!.Other!.Size);
        Assert.Same(one.Bag, one.Bag.Other.Other);
        Assert.True(one.Asset.IsKeyValid);
        Assert.Equal([1, 2], one.Untouched);
        // AfterRead runs once, although the component is referred to from several places.
        Assert.Equal(1, one.Reads);
        // A single number for "turn" is the angle around the y axis.
        Assert.True(new Vector3(0, 90, 0) == thing.Transform.LocalEuler);
        Assert.False(thing.ActiveSelf);
        Assert.Same(thing, Resources.Load<SceneObject>("Thing"));
        // Asking for a component type gives the first such component on the same loaded template,
        // not on a second copy of it.
        Assert.Same(one, Resources.Load<Everything>("Thing"));
    }

    [Fact]
    public void What_is_written_reads_the_same()
    {
        Write("Bags/Small.asset.json", """{ "type": "Bag", "Size": 9 }""");
        var thing = Load("""
            {
              "tag": "t", "at": [1, 2, 3], "turn": 90, "size": 2,
              "components": [
                { "type": "Everything", "m_Speed": 2.5, "Fruit": "Pear", "Mood": "SLEEPY", "Way": [1, 0, 2], "Color": "#ff0000", "Curve": [[0, 0], [1, 4]],
                  "Colors": [[0, "#000"], [1, "#fff"]], "Tricks": [{ "type": "RollTrick", "Rounds": 4 }], "Counts": { "Pear": [1, 2] }, "Outlines": [[[0, 0], [1, 1]]],
                  "Thing": "Child/Deep", "Friend": "Child#Everything", "Bag": "Bags/Small", "Asset": "Small",
                  "Long": 9007199254740993, "Letter": "z", "Spot": [16777217, 1], "Cell": [1, -2, 3], "Box": { "Center": [0, 1, 0], "Size": [2, 4, 6] } }
              ],
              "children": [{ "name": "Child", "active": false, "components": ["Everything", "BoxCollider"], "children": [{ "name": "Deep" }] }]
            }
            """);
        var written = ContentWriter.Write(thing);
        var again = Load(written, "Again");
        Assert.Empty(Complaints);
        // Writing what was read back must give the same text, so whatever the writer drops or
        // alters on the second pass shows here. The checks below catch what would be lost on the
        // first pass already.
        Assert.Equal(written, ContentWriter.Write(again));
        var one = again.GetComponent<Everything>()!;
        Assert.Same(again.Transform.Find("Child/Deep")!.SceneObject, one.Thing);
        Assert.Equal((2.5f, 9, 4), (one.Speed, one.Bag!.Size, ((RollTrick)one.Tricks[0]).Rounds));
        // 9007199254740993 is 2^53 + 1 and 16777217 is 2^24 + 1. The first does not fit a double
        // and the second does not fit a float, so a detour through floating point would make each
        // one smaller by 1.
        Assert.Equal((9007199254740993, 'z', new Vector2Int(16777217, 1), new Vector3Int(1, -2, 3)), (one.Long, one.Letter, one.Spot, one.Cell));
        Assert.Equal(new Bounds(new Vector3(0, 1, 0), new Vector3(2, 4, 6)), one.Box);
        // Default values aren't written.
        Assert.DoesNotContain("Untouched", written);

        Write("Bags/Copy.asset.json", ContentWriter.Write(one.Bag));
        Assert.Equal(9, Resources.Load<Bag>("Bags/Copy")!.Size);
    }

    [Fact]
    public void What_no_file_can_name_is_not_written()
    {
        var top = new SceneObject("Top");
        // Both children have the same name, so the path "Egg" finds only the first of them.
        var first = new SceneObject("Egg", top.Transform);
        var second = new SceneObject("Egg", top.Transform);
        var one = top.AddComponent<Everything>();
        one.Thing = first;
        Assert.Contains("\"Egg\"", ContentWriter.Write(top));
        one.Thing = second;
        // The path would lead to the first egg when read again, so writing fails instead of
        // quietly changing the reference.
        Assert.Throws<InvalidOperationException>(() => ContentWriter.Write(top));
    }

    /// <summary>
    /// In each case m_Speed comes after the mistake, or in a component that does. It starts at 4,
    /// so reading 7 shows that the rest of the file was still used.
    /// </summary>
    [Theory]
    [InlineData("""{ "components": [{ "type": "Everything", "Curve": [[]], "m_Speed": 7 }] }""", "#Everything: Curve:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Curve": [[1]], "m_Speed": 7 }] }""", "#Everything: Curve:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Curve": {}, "m_Speed": 7 }] }""", "#Everything: Curve:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Colors": [[]], "m_Speed": 7 }] }""", "#Everything: Colors:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Colors": [[0]], "m_Speed": 7 }] }""", "#Everything: Colors:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Layer": 2.7, "m_Speed": 7 }] }""", "#Everything: Layer:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Cell": [1.5, 0, 0], "m_Speed": 7 }] }""", "#Everything: Cell:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Letter": 5, "m_Speed": 7 }] }""", "#Everything: Letter:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Fruit": "99", "m_Speed": 7 }] }""", "#Everything: Fruit:")]
    [InlineData("""{ "components": [{ "type": "Everything", "Fruit": " 99", "m_Speed": 7 }] }""", "#Everything: Fruit:")]
    [InlineData("""{ "components": ["Transform", { "type": "Everything", "m_Speed": 7 }] }""", ": Transform:")]
    [InlineData("""{ "components": ["RectTransform", { "type": "Everything", "m_Speed": 7 }] }""", ": RectTransform:")]
    [InlineData("""{ "components": [{ "type": 5 }, { "type": "Everything", "m_Speed": 7 }] }""", "no component \"5\"")]
    [InlineData("""{ "layer": null, "components": [{ "type": "Everything", "m_Speed": 7 }] }""", ": layer:")]
    [InlineData("""{ "layer": 5, "components": [{ "type": "Everything", "m_Speed": 7 }] }""", ": layer:")]
    [InlineData("""{ "at": [1], "components": [{ "type": "Everything", "m_Speed": 7 }] }""", ": at:")]
    [InlineData("""{ "children": [{ "use": null }], "components": [{ "type": "Everything", "m_Speed": 7 }] }""", "\"use\"")]
    public void One_mistake_is_one_line_and_the_rest_stands(string text, string place)
    {
        var thing = Load(text);
        Assert.Equal(7, thing.GetComponent<Everything>()!.Speed);
        Assert.Contains(place, Assert.Single(Complaints));
    }

    [Fact]
    public void The_first_scene_is_there_once_however_often_it_is_loaded()
    {
        Write("First.scene.json", """{ "objects": [{ "name": "A", "components": ["Everything"] }] }""");
        Write("Second.scene.json", """{ "objects": [{ "name": "B" }] }""");
        Scenes.BuildList = ["First", "Second"];
        // The number is a place in BuildList, so 0 means "First".
        var first = Scenes.Load(0)!;
        Scenes.Load(1);
        // Going back to the first scene gives the same Scene object again, and All then holds it
        // alone, without "Second".
        Assert.Same(first, Scenes.Load(0));
        Assert.Equal([first], Scenes.All);

        Scenes.Load(1);
        // The same holds when it is loaded by name and in the background, though the handle still
        // takes a frame to finish.
        var again = Scenes.LoadAsync("First");
        Assert.False(again.IsDone);
        Frames(1);
        Assert.Same(first, again.Result);
        Assert.Equal([first], Scenes.All);
        Assert.Same(first, Scenes.Active);
        // A single root shows that the objects were not added once more by the later loads.
        Assert.Single(first.Roots);
    }

    [Fact]
    public void A_placed_template_can_be_changed_and_lives_when_copied()
    {
        Load("""{ "components": ["Everything"], "children": [{ "name": "Wing", "components": [{ "type": "Everything", "as": "flap" }, "BoxCollider"] }] }""", "Bird");
        // Keys in "set" are a path inside the placed template, then "#" and a component, then the
        // field; without a path the top object is meant. The value "Nest" is looked up in the tree
        // around it, since Bird has no such object.
        var tree = Load("""
            { "children": [
              { "use": "Bird", "name": "Robin", "at": [0, 5, 0], "set": { "#Everything.m_Speed": 7, "Wing#flap.Friend": "Nest", "Wing.active": false } },
              { "use": "Bird" },
              { "name": "Nest", "components": ["Everything"] } ] }
            """, "Tree");
        Assert.Empty(Complaints);
        var robin = tree.Transform.Find("Robin")!;
        Assert.Equal(7, robin.GetComponent<Everything>()!.Speed);
        Assert.False(robin.Find("Wing")!.SceneObject.ActiveSelf);
        Assert.Equal("Nest", robin.Find("Wing")!.GetComponent<Everything>()!.Friend!.SceneObject.Name);
        // The second bird was placed without "set", so it shows that the changes to Robin did not
        // reach the shared template.
        Assert.Equal(4, tree.Transform.Find("Bird")!.GetComponent<Everything>()!.Speed);

        var copy = Instantiate(tree);
        Assert.True(copy.ActiveInHierarchy);
        // In a copy, references between its own objects have to point into the copy and not back
        // to the template.
        Assert.Same(copy.Transform.Find("Nest")!.GetComponent<Everything>(), copy.Transform.Find("Robin/Wing")!.GetComponent<Everything>()!.Friend);
    }

    [Fact]
    public void A_placed_template_can_have_another_one_in_it()
    {
        Load("""{ "children": [{ "name": "Feather" }] }""", "Wing");
        Load("""{ "children": [{ "name": "Fin", "components": ["Everything"] }] }""", "Flipper");
        // Left stands for a Flipper here; Bird exchanges it for a Wing, and Duck, which uses Bird,
        // exchanges it again.
        Load("""{ "components": ["Everything"], "children": [{ "name": "Body", "children": [{ "name": "Left", "use": "Flipper", "at": [1, 2, 3] }] }] }""", "Penguin");
        Load("""{ "use": "Penguin", "set": { "Body/Left.use": "Wing" } }""", "Bird");
        var duck = Load("""{ "use": "Bird", "set": { "Body/Left.use": "Flipper", "#Everything.Friend": "Body/Left/Fin" } }""", "Duck");
        // The outermost exchange counts. The reference to Fin can only be found if it is looked up
        // after the exchange, as the Wing in Bird has no Fin.
        Assert.Equal("Fin", duck.GetComponent<Everything>()!.Friend!.SceneObject.Name);
        // Duck's exchange must not change Bird itself, so another user of Bird still gets the
        // Wing.
        Assert.Null(Load("""{ "use": "Bird" }""", "Sparrow").Transform.Find("Body/Left/Fin"));
        // The exchange replaces what stands there but keeps the position that Penguin gave to the
        // place.
        Assert.Equal(new Vector3(1, 2, 3), Load("""{ "use": "Bird" }""", "Finch").Transform.Find("Body/Left")!.LocalPosition);
        Assert.Empty(Complaints);

        // A path to an object that does not exist gives a complaint that repeats the key as it was
        // written.
        Load("""{ "use": "Bird", "set": { "Body/Middle.use": "Wing" } }""", "Ghost");
        Assert.Equal(["Ghost: Ghost: Body/Middle.use: there is no object \"Body/Middle\" in it"], Complaints);
    }

    /// <summary>
    /// A line names the asset, then the object with its component, then the field and what is wrong
    /// with it. These texts are compared in full, so a change of wording in the reader has to be
    /// repeated here.
    /// </summary>
    [Theory]
    [InlineData("""{ "components": [{ "type": "Everything", "m_Sped": 1 }] }""", "Thing: Thing#Everything: m_Sped: Everything has no such field; did you mean \"m_Speed\"?")]
    [InlineData("""{ "components": [{ "type": "Everything", "Fruit": "Plum" }] }""", "Thing: Thing#Everything: Fruit: Fruit has no member \"Plum\"")]
    [InlineData("""{ "components": [{ "type": "Everything", "Friend": "Nowhere" }] }""", "Thing: Thing#Everything: Friend: there is nothing called \"Nowhere\"")]
    [InlineData("""{ "components": [{ "type": "Everything", "Way": [1] }] }""", "Thing: Thing#Everything: Way: [1] should be 3 numbers in a list")]
    [InlineData("""{ "components": [{ "type": "Everything", "Bag": "None" }] }""", "Thing: Thing#Everything: Bag: there is no Bag \"None\"")]
    [InlineData("""{ "components": ["Nothing"] }""", "Thing: Thing: there is no component \"Nothing\"")]
    [InlineData("""{ "children": [{ "name": "Egg", "use": "Thing" }] }""", "Thing: use: \"Thing\" is placed inside itself")]
    [InlineData("""{ "colour": 1 }""", "Thing: Thing: colour: objects have no such value")]
    public void What_is_wrong_gives_one_line_and_the_rest_goes_on(string text, string line)
    {
        Assert.NotNull(Load(text));
        Assert.Equal([line], Complaints);
    }

    [Fact]
    public void A_list_goes_without_what_is_missing()
    {
        Write("Bags/Small.asset.json", """{ "type": "Bag", "Size": 3 }""");
        Write("Bags/Large.asset.json", """{ "type": "Bag", "Size": 9 }""");
        var thing = Load("""{ "components": [{ "type": "Everything", "Bags": ["Bags/Small", "Bags/None", "Bags/Large"] }] }""");
        // The missing bag leaves no null behind: three names give two bags, in the order of the
        // file.
        Assert.Equal([3, 9], thing.GetComponent<Everything>()!.Bags.Select(static bag => bag.Size));
        Assert.Equal(["Thing: Thing#Everything: Bags: there is no Bag \"Bags/None\""], Complaints);
    }

    /// <summary>
    /// What Load returns is left open here, as it may be null; only the number of complaints
    /// counts, and that nothing is thrown.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[]")]
    [InlineData("{ \"components\": 5 }")]
    [InlineData("{ \"at\": \"here\" }")]
    [InlineData("{ \"children\": [[[[ ")]
    public void Broken_files_give_nothing_but_a_line(string text)
    {
        Load(text);
        Assert.Single(Complaints);
    }

    [Fact]
    public void Deep_nesting_ends_in_a_line_too()
    {
        // 5000 levels that are never closed: the file is both too deep and cut off, and still
        // gives just one line and no overflow of the stack.
        Load(string.Concat(Enumerable.Repeat("{\"children\":[", 5000)));
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_thing_can_have_a_folder_with_all_that_belongs_to_it()
    {
        Write("Town/Bear/Paw.template.json", """{ "children": [{ "name": "Claw" }] }""");
        Write("Town/Bear/Honey.asset.json", """{ "type": "Bag", "Size": 7 }""");
        // Honey and Paw are given by their bare names, and Paw also by its full path; both ways
        // have to work from inside the folder.
        Write("Town/Bear/Bear.template.json", """{ "components": [{ "type": "Everything", "Bag": "Honey" }], "children": [{ "use": "Paw" }, { "name": "Other", "use": "Town/Bear/Paw" }] }""");
        // "Town/Bear" is a folder, and the name leads to the template in it that is called the
        // same.
        Write("Town/Bee.template.json", """{ "use": "Town/Bear", "name": "Bee" }""");
        Write("Town.scene.json", """{ "objects": [{ "name": "Top", "children": [{ "all": "Town" }] }] }""");
        var handle = Scenes.LoadAsync("Town", LoadMode.Additive);
        while (!handle.IsDone)
        {
            Frames(1);
        }
        // Only a file with the name of its folder is a thing of the town.
        var things = handle.Result!.Roots[0].Transform.Children.ToArray();
        Assert.Equal(["Bear", "Bee"], things.Select(static child => child.SceneObject.Name));
        Assert.All(things, static thing => Assert.Equal(7, thing.GetComponent<Everything>()!.Bag!.Size));
        // A placed template without a "name" takes the name of the template.
        Assert.Equal(["Paw", "Other"], things[0].Children.Select(static child => child.SceneObject.Name));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The expected line names the file in which the mistake stands. When Bad uses Broken, the line
    /// therefore begins with "Broken", although it is Bad that is left out.
    /// </summary>
    [Theory]
    [InlineData("{ \"name\": \"Bad\"", "Things/Bad: line ")]
    [InlineData("[]", "Things/Bad: Bad: ")]
    [InlineData("{ \"components\": [\"Nothing\"] }", "Things/Bad: Bad: there is no component \"Nothing\"")]
    [InlineData("{ \"use\": \"Nothing\" }", "Things/Bad: Bad: there is no template or model \"Nothing\"")]
    [InlineData("{ \"children\": [{ \"use\": \"Things/Bad\" }] }", "Things/Bad: use: \"Things/Bad\" is placed inside itself")]
    [InlineData("{ \"components\": [{ \"type\": \"Everything\", \"Sped\": 1, \"Fruit\": \"Apfel\", \"Bag\": \"None\" }] }", "Things/Bad: Bad#Everything: Sped: Everything has no such field")]
    [InlineData("{ \"components\": [{ \"type\": \"Everything\", \"Friend\": \"Nobody\", \"Bag\": \"None\" }] }", "Things/Bad: Bad#Everything: Friend: there is nothing called \"Nobody\"")]
    [InlineData("{ \"use\": \"Common\", \"set\": { \"#Everything.Sped\": 1 } }", "Things/Bad: Top/Bad: #Everything.Sped: Everything has no such field")]
    [InlineData("{ \"use\": \"Broken\" }", "Broken: Broken#Everything: Sped: Everything has no such field")]
    public void A_thing_whose_file_is_wrong_is_left_out_of_its_place_with_one_line(string text, string line)
    {
        Write("Common.template.json", """{ "components": ["Everything"] }""");
        // Has two mistakes, but whoever uses it is to be left out with one line, not two.
        Write("Broken.template.json", """{ "components": [{ "type": "Everything", "Sped": 1, "Speeed": 1 }] }""");
        Write("Things/Bad.template.json", text);
        Write("Things/Good.template.json", """{ "use": "Common" }""");
        Write("Things/Worse.template.json", """{ "use": "Broken" }""");
        Write("Town.scene.json", """{ "objects": [{ "name": "Top", "children": [{ "all": "Things" }] }, { "name": "End" }] }""");
        // The second visit must tell the same as the first, so a faulty file may not fall silent,
        // or be let in, once it has been read.
        for (var visit = 0; visit < 2; visit++)
        {
            Complaints.Clear();
            var handle = Scenes.LoadAsync("Town", LoadMode.Additive);
            while (!handle.IsDone)
            {
                Frames(1);
            }
            Assert.Equal(["Top", "End"], handle.Result!.Roots.Select(static root => root.Name));
            // Good stands between the two faulty things in the folder and must come through
            // untouched.
            Assert.Equal(["Good"], handle.Result.Roots[0].Transform.Children.Select(static child => child.SceneObject.Name));
            // One line for Bad and one for Worse, however many mistakes their files contain.
            Assert.Equal(2, Complaints.Count);
            Assert.StartsWith(line, Assert.Single(Complaints, static told => told.EndsWith("Bad is left out)")));
            Assert.Single(Complaints, static told => told.EndsWith("Worse is left out)"));
            // Takes the scene away again, so that the next visit builds it from the start.
            Scenes.UnloadAsync(handle.Result);
            Frames(1);
        }
    }

    [Fact]
    public void Scenes_load_whole_before_any_hook_and_unload()
    {
        Write("Scenes/Start.scene.json", """{ "objects": [{ "name": "A", "components": ["Everything"] }] }""");
        Write("Scenes/Town.scene.json", """
            { "objects": [
              { "name": "A", "components": [{ "type": "Everything", "Friend": "/B/C" }] },
              { "name": "B", "children": [{ "name": "C", "components": ["Everything"] }] } ] }
            """);
        var town = Scenes.Load("Town", LoadMode.Additive)!;
        // A path that starts with "/" begins at the roots of the scene. It leads from A to an
        // object that comes later in the file, so references can only be filled in once all
        // objects are there.
        Assert.Equal("C", town.Roots[0].GetComponent<Everything>()!.Friend!.SceneObject.Name);
        // Town was added to the scene that was already open, which makes two.
        Assert.Equal(2, Scenes.All.Count);

        var handle = Scenes.LoadAsync("Start");
        var told = 0;
        handle.Completed += _ => told++;
        Assert.False(handle.IsDone);
        Frames(1);
        Assert.Equal(1, told);
        // Without LoadMode.Additive the new scene takes the place of both others.
        Assert.Equal(["Start"], Scenes.All.Select(scene => scene.Name));
        Assert.Same(handle.Result, Scenes.Active);
        handle.Completed += _ => told++;
        // A handler that is added after the end is not called on the spot but in the next frame,
        // so the count stays at 1 for now.
        Assert.Equal(1, told);
        Frames(1);
        // Only the late handler ran in this frame; if the first had been called again, the count
        // would be 3.
        Assert.Equal(2, told);
        Assert.Null(Scenes.Load("Nowhere"));
    }
}
