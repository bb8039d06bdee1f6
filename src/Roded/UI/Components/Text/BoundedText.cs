using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;

namespace Roded.UI.Components.Text;

/// <summary>Letters in space that keep to the box around them: they go on in the next line, and become smaller when that isn't enough.</summary>
public class BoundedText : SceneComponent
{
    public event Action OnTextRefreshed;

    public bool IsMultiline;

    /// <summary>Smaller than this nobody could read it, so it rather sticks out.</summary>
    public float CharacterSizeMin = 0.02f;

    /// <summary>How much smaller the letters of several lines become at a time.</summary>
    public float MultilineCharacterSizeStep = 0.5f;

    public Color TextColor = Color.Black;

    /// <summary>The letters keep the colour they have.</summary>
    public bool IgnoreTextColor;

    [Authored]
    private bool _cancelRefreshIfTextSizeIsZero;

    private TextSizeCalculator _textSizeCalculator;
    private WorldText _text;
    private bool _isInitialized;

    /// <summary>The text as it was last fitted, with its line breaks.</summary>
    public string CurrentText { get; private set; } = "";

    /// <summary>The size of the letters when there is enough room.</summary>
    public float DefaultCharacterSize { get; set; }

    public virtual void UpdateText(string text)
    {
        Initialize();
        if (Alive(_text) && text != _text.Text)
        {
            _text.CharacterSize = DefaultCharacterSize;
            _text.Text = text;
            Refresh();
        }
    }

    /// <param name="useMaterialColor">Colours the ink instead of the letters, as for those whose signs have colours of their own.</param>
    public void SetTextColor(Color newTextColor, bool useMaterialColor)
    {
        Initialize();
        TextColor = newTextColor;
        if (!Alive(_text))
        {
            return;
        }
        if (!useMaterialColor)
        {
            _text.Color = newTextColor;
        }
        else if (_text.Material is { } ink)
        {
            ink.SetColor("_Color", newTextColor);
        }
    }

    public void ForceRefresh()
    {
        Initialize();
        Refresh();
    }

    /// <summary>Lets derived classes replace marks in the text.</summary>
    protected virtual string ParseAndReplaceText(string text) => text;

    protected override void OnFirstFrame() => Initialize();

    protected override void OnLateFrame()
    {
        if (_isInitialized && Alive(_text) && _text.Text != CurrentText)
        {
            _text.CharacterSize = DefaultCharacterSize;
            Refresh();
        }
    }

    protected override void OnDestroyed() => _textSizeCalculator = null;

    private void Initialize()
    {
        if (_isInitialized)
        {
            return;
        }
        _isInitialized = true;
        _text = GetComponent<WorldText>();
        if (!Alive(_text))
        {
            return;
        }
        (DefaultCharacterSize, CurrentText) = (_text.CharacterSize, _text.Text);
        _textSizeCalculator = new TextSizeCalculator(_text);
        Refresh();
        if (!IgnoreTextColor)
        {
            SetTextColor(TextColor, true);
        }
    }

    private void Refresh()
    {
        if (!Alive(_text) || (_cancelRefreshIfTextSizeIsZero && _textSizeCalculator.Height == 0 && _textSizeCalculator.Width == 0))
        {
            return;
        }
        if (GetComponent<BoxCollider>() is { } box)
        {
            // Across, not as it stands.
            var turn = Transform.Rotation;
            var room = box.Bounds.Size;
            Transform.Rotation = Quaternion.Identity;
            Fit(room);
            Transform.Rotation = turn;
        }
        CurrentText = _text.Text;
        Guard.Raise(OnTextRefreshed);
    }

    private void Fit(Vector3 room)
    {
        var text = _text.Text;
        string Format() => LocalizedTextUtility.FormatMultiline(text, room.X, _textSizeCalculator.GetTextWidth);
        if (IsMultiline)
        {
            _text.Text = Format();
            while (room.Y < _textSizeCalculator.Height && _text.CharacterSize > CharacterSizeMin)
            {
                _text.CharacterSize = MathF.Max(CharacterSizeMin, _text.CharacterSize - MultilineCharacterSizeStep);
                _text.Text = Format();
            }
        }
        else
        {
            _text.Text = Format().Replace('\n', ' ');
        }
        var ratio = room.X / _textSizeCalculator.Width;
        if (ratio < 1)
        {
            _text.CharacterSize = MathF.Min(MathF.Max(CharacterSizeMin, ratio * _text.CharacterSize), _text.CharacterSize);
        }
    }
}
