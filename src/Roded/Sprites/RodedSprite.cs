using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.Sprites;

/// <summary>A picture of the display that is chosen by its name, which is that of its file.</summary>
public class RodedSprite : Image
{
    private const string Folder = "Sprites/UI/";

    private string _currentSprite = "";

    [Authored]
    public string CurrentSprite
    {
        get => _currentSprite;
        set
        {
            if (_currentSprite != value)
            {
                _currentSprite = value;
                Sprite = string.IsNullOrEmpty(value) ? null : Resources.Load<Sprite>(Folder + value);
            }
        }
    }

    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    /// <summary>Keeps what it shows when there is no such picture.</summary>
    public void SwitchSprite(string name)
    {
        if (!string.IsNullOrEmpty(name) && Alive(Resources.Load<Sprite>(Folder + name)))
        {
            CurrentSprite = name;
        }
    }
}
