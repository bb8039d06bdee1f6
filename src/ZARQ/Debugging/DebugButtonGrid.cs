using System;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace ZARQ.Debugging;

/// <summary>Places developers' buttons in the cells of a grid, which has more columns where there is more room.</summary>
public abstract class DebugButtonGrid
{
    private const float DEFAULT_SCREEN_ASPECT = 4f / 3;

    private int _columns = 7, _rows = 14;

    protected Rect Area { get; private set; }

    public void Draw(Rect area)
    {
        Area = area;
        if (area.Width > 0 && area.Height > 0)
        {
            DrawDeviceDebug();
        }
    }

    /// <param name="widthUnit">Cells beside each other.</param>
    /// <param name="heightUnit">Cells below each other.</param>
    public Rect GetButtonRect(int buttonIndex_X, int buttonIndex_Y, float widthUnit = 1, float heightUnit = 1)
    {
        var columns = Math.Max(_columns, (int)MathF.Round(Area.Width / Area.Height / DEFAULT_SCREEN_ASPECT * _columns));
        var (width, height) = (Area.Width / columns, Area.Height / _rows);
        return new Rect(Area.X + buttonIndex_X * width, Area.Y + buttonIndex_Y * height, width * widthUnit, height * heightUnit);
    }

    protected void InitializeGrid(int columns, int rows) => (_columns, _rows) = (columns, rows);

    protected abstract void DrawDeviceDebug();

    protected bool Button(int column, int row, string text) => Gui.Button(GetButtonRect(column, row), text, Gui.Skin.Button with { FontSize = 12, WrapsWords = true, Padding = 2 });

    protected void Label(int column, int row, string text) => Gui.Label(GetButtonRect(column, row), text, Gui.Skin.Label with { FontSize = 12 });
}
