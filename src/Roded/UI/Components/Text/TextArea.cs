using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;

namespace Roded.UI.Components.Text;

/// <summary>
/// A longer text in space, with an object for each word. Between its words, "/" begins a new line, "^" before a word moves
/// the line in, "@" makes it bold, and "#2" stands for the third of the objects that go into the text.
/// </summary>
public class TextArea : SceneComponent
{
    public const int MultipleSpacesCount = 10;

    private const int IndentationSpaces = 4;

    public string DefaultText = "";

    /// <summary>How much larger each word is than its template.</summary>
    public float CharacterSize = 1;

    public Color LetterColor = Color.Black;
    public float LineHeight = 50;
    public bool UseMultipleSpaces;
    public Color TextColor = Color.Black;
    public Vector3 BoldTextOffset;

    /// <summary>Pictures and the like that the text can hold.</summary>
    public List<SceneObject> TextObjects = [];

    public bool ShouldAlignCenter;
    public float TextObjectOffsetY;

    /// <summary>Hides words above one height and below another; without one all are shown.</summary>
    public Shader ClippingTextMeshShader;

    /// <inheritdoc cref="ClippingTextMeshShader"/>
    public Shader ClippingImageShader;

    public Transform ClippingShaderTop;
    public Transform ClippingShaderBottom;

    [Needed]
    public SceneObject NormalTextPrefab;

    [Needed]
    public SceneObject BoldTextPrefab;

    /// <summary>The box of the text, as wide as its lines.</summary>
    [Needed]
    public BoxCollider TextBounds;

    [NotAuthored]
    public string Text = "";

    [NotAuthored]
    public List<string> Words = [];

    [NotAuthored]
    public int LineCount;

    [NotAuthored]
    public float WordSpacing = 1;

    private readonly List<SceneObject> _wordObjects = [];
    private readonly List<SceneObject> _lines = [];

    private float LineWidth => TextBounds.Bounds.Size.X;

    public void SetText(string newText)
    {
        Text = newText;
        Build();
    }

    public float GetFlowTextHeight() => LineHeight * (LineCount + 1);

    /// <summary>Lays all words out anew.</summary>
    public virtual void Build()
    {
        Text = ParseAndReplaceText(Text);
        Words = [.. Text.Split(' ', '\n')];
        Clear();
        var line = AddLine();
        var (indentation, at) = (0f, 0f);
        foreach (var piece in Words)
        {
            var word = piece;
            if (word.StartsWith('/'))
            {
                line = AddLine();
                (indentation, at) = (0, 0);
                continue;
            }
            if (word.StartsWith('^'))
            {
                (word, indentation) = (word[1..], IndentationSpaces * WordSpacing);
            }
            if (TryFindObject(word, out var picture))
            {
                at += PutPicture(picture, line, indentation + at) + WordSpacing;
                continue;
            }
            var isBold = word.StartsWith('@');
            var shown = CreateWord(isBold ? BoldTextPrefab : NormalTextPrefab, line.Transform, isBold ? word[1..] : word);
            var width = WidthOf(shown);
            if (indentation + at + width + WordSpacing > LineWidth)
            {
                line = AddLine();
                (indentation, at) = (GetLineBreakIndentation(), 0);
                shown.Transform.SetParent(line.Transform, keepWorldPose: false);
            }
            shown.Transform.LocalPosition = new Vector3(indentation + at, HeightOfLine, 0);
            at += width + WordSpacing;
            if (isBold)
            {
                shown.Transform.LocalPosition += BoldTextOffset;
                at += BoldTextOffset.X;
            }
            if (shown.GetComponentInChildren<WorldText>(includeInactive: true) is { } letters)
            {
                Clip(letters, ClippingTextMeshShader);
            }
            _wordObjects.Add(shown);
        }
        if (ShouldAlignCenter)
        {
            AlignLines();
        }
        FitOwnBox();
    }

    protected virtual string ParseAndReplaceText(string text) => text;

    protected virtual void LoadDefaultText() => Text = DefaultText;

    /// <summary>How far lines are moved in that begin because the one before was full.</summary>
    protected virtual float GetLineBreakIndentation() => 0;

    protected override void OnCreated()
    {
        // A sample text only helps to place the area in the scene.
        if (GetComponent<WorldText>() is { } sample)
        {
            Destroy(sample);
        }
        var word = CreateWord(NormalTextPrefab, Transform, "a");
        var letter = WidthOf(word);
        word.GetComponentInChildren<WorldText>(includeInactive: true).Text = "a a";
        WordSpacing = WidthOf(word) - 2 * letter;
        DestroyNow(word);
        LoadDefaultText();
        Build();
    }

    // Lines go down from the area's own place.
    private float HeightOfLine => LineHeight * (1 - LineCount);

    private static float WidthOf(SceneObject thing) => thing.GetComponentInChildren<Renderer>(includeInactive: true) is { } renderer ? renderer.Bounds.Size.X : 0;

    private void Clear()
    {
        foreach (var word in _wordObjects)
        {
            DestroyNow(word);
        }
        _wordObjects.Clear();
        foreach (var line in _lines.Where(Alive))
        {
            // The remaining children are pictures, which belong to others.
            foreach (var picture in line.Transform.Children)
            {
                picture.SetParent(Transform);
            }
            DestroyNow(line);
        }
        _lines.Clear();
        LineCount = 0;
    }

    private SceneObject AddLine()
    {
        var line = new SceneObject("Line" + -LineCount, Transform) { Layer = SceneObject.Layer };
        line.Transform.LocalPosition = new Vector3(-LineWidth / 2, 0, 0);
        _lines.Add(line);
        LineCount++;
        return line;
    }

    private SceneObject CreateWord(SceneObject template, Transform parent, string text)
    {
        var word = Instantiate(template, parent);
        (word.Transform.LocalPosition, word.Transform.LocalScale) = (Vector3.Zero, new Vector3(CharacterSize, CharacterSize, CharacterSize));
        if (word.GetComponentInChildren<WorldText>(includeInactive: true) is { } letters)
        {
            letters.Text = text;
            IfAlive(letters.Material)?.SetColor("_Color", LetterColor);
        }
        return word;
    }

    // A mark that means nothing is a word like any other.
    private bool TryFindObject(string word, out SceneObject found)
    {
        found = word.Length > 1 && word[0] == '#' && char.IsAsciiDigit(word[1]) && word[1] - '0' < TextObjects.Count ? TextObjects[word[1] - '0'] : null;
        return Alive(found);
    }

    private float PutPicture(SceneObject picture, SceneObject line, float at)
    {
        var width = WidthOf(picture);
        picture.Transform.SetParent(line.Transform, keepWorldPose: false);
        picture.Transform.LocalPosition = new Vector3(at + width / 2, HeightOfLine + TextObjectOffsetY, 0);
        foreach (var renderer in picture.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            Clip(renderer, ClippingImageShader);
        }
        return width;
    }

    private void Clip(Renderer renderer, Shader shader)
    {
        if (Alive(shader))
        {
            ClippingBand.Apply(renderer, shader, ClippingShaderTop.Position.Y, ClippingShaderBottom.Position.Y);
        }
    }

    private void AlignLines()
    {
        foreach (var line in _lines)
        {
            var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            foreach (var renderer in line.GetComponentsInChildren<Renderer>(includeInactive: true))
            {
                (left, right) = (MathF.Min(left, renderer.Bounds.Min.X), MathF.Max(right, renderer.Bounds.Max.X));
            }
            if (left <= right)
            {
                line.Transform.Position += new Vector3(Transform.Position.X - (left + right) / 2, 0);
            }
        }
    }

    // A list that scrolls this text must know its height.
    private void FitOwnBox()
    {
        if (GetComponent<BoxCollider>() is { } box)
        {
            var half = GetFlowTextHeight() / 2;
            (box.Size, box.Center) = (new Vector3(LineWidth, half * 2, box.Size.Z), new Vector3(box.Center.X, LineHeight - half, box.Center.Z));
        }
    }
}
