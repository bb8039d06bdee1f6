/*
 * Checks how text is broken into lines, shrunk to a box and laid out with objects among the words.
 * The line breaking is tested as a plain function with the number of characters as width.
 * BoundedText and TextArea are tested as components: filled while inactive, woken, then given new
 * text to see that size, lines and box follow.
 */
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;
using Roded.UI.Components.Text;

namespace Roded.Tests.UI.Space;

public class SpaceTextTests : SpaceTest
{
    /// <summary>
    /// "hello world" has 11 characters, stays whole at 13 and is broken at 12. A word longer than
    /// the width is left in one piece. The zero-width space allows a break and is gone from the
    /// result; a comma does not begin a line, and "¿" does not end one.
    /// </summary>
    [Theory]
    [InlineData("hello world again", 13, "hello world|again")]
    [InlineData("hello world again", 12, "hello|world|again")]
    [InlineData("hello incomprehensible you", 12, "hello|incomprehensible|you")]
    [InlineData("one two\nthree four", 100, "one two|three four")]
    [InlineData("hello big\u200Bworld", 11, "hello big|world")]
    [InlineData("hello you ,world", 11, "hello you ,|world")]
    [InlineData("hello you ¿qué", 11, "hello you|¿qué")]
    public void Lines_break_between_words(string text, float width, string expected)
        => Assert.Equal(expected, LocalizedTextUtility.FormatMultiline(text, width, static line => line.Length).Replace('\n', '|'));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Letters_shrink_until_they_keep_to_their_box(bool isMultiline)
    {
        var text = MakeThing<BoundedText>("Text", default, new Vector3(200, 60, 1));
        var letters = text.AddComponent<WorldText>();
        (letters.CharacterSize, letters.Text) = (30, "Seven pups help the whole town");
        (text.IsMultiline, text.MultilineCharacterSizeStep, text.CharacterSizeMin) = (isMultiline, 0.5f, 1);
        text.SceneObject.SetActive(true);
        Frames(2);
        var bounds = letters.Bounds.Size;
        Assert.InRange(bounds.X, 100, 201);
        Assert.InRange(bounds.Y, 1, 60);
        Assert.Equal(isMultiline, letters.Text.Contains('\n'));
        var size = letters.CharacterSize;
        text.UpdateText("Hi");
        // UpdateText measures at once and starts again from 30, not from the shrunken size. Text
        // set on the letters directly is noticed a frame later.
        Assert.Equal(30, letters.CharacterSize);
        // Set by somebody who knows nothing of the box.
        letters.Text = "Seven pups help the whole town";
        Frames(1);
        Assert.Equal(size, letters.CharacterSize);
    }

    [Fact]
    public void Marks_in_a_long_text_break_lines_and_bring_in_pictures()
    {
        var word = new SceneObject("Word", active: false).AddComponent<WorldText>();
        (word.CharacterSize, word.Alignment) = (20, TextAlignment.Left);
        var area = MakeThing<TextArea>("Area", new Vector3(300, 0), new Vector3(1, 1, 1));
        var room = Make<BoxCollider>("Room");
        room.Size = new Vector3(400, 1, 1);
        var bone = Make<WorldText>("Bone");
        bone.Text = "(bone)";
        (area.NormalTextPrefab, area.BoldTextPrefab, area.TextBounds, area.DefaultText) = (word.SceneObject, word.SceneObject, room, "Hello / #0 @World");
        area.TextObjects.Add(bone.SceneObject);
        area.SceneObject.SetActive(true);
        Assert.Equal((2, "Line-1"), (area.LineCount, bone.Transform.Parent.SceneObject.Name));
        Assert.Equal(-50, bone.Transform.LocalPosition.Y);
        area.SetText("One / two / three");
        Assert.Equal((3, 200f), (area.LineCount, area.GetFlowTextHeight()));
        var box = area.GetComponent<BoxCollider>();
        Assert.Equal((200f, -50f, 300f), (box.Size.Y, box.Center.Y, box.Bounds.Center.X));
        // The new text has no #0 and the old lines are replaced, yet the bone must outlive the
        // line it hung under.
        Assert.True(Alive(bone));
    }
}
