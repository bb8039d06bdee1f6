using System;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace ZARQ.Debugging;

/// <summary>Places developers' buttons in the cells of a grid, which has more columns where there is more room.</summary>
public abstract class DebugButtonGrid
{
    private const float DEFAULT_SCREEN_ASPECT = 4f / 3;
    private const int SmallestFont = 11;

    // A share of the grid's height.
    private const float m_FontSizeRatio = 0.02f;

    private Vector2Int m_NbGUIButtons = new(7, 14);
    private Vector2Int m_AdjustedNbGUIButtons;
    private GuiStyle m_BaseStyle;

    /// <summary>For a grid that also shows something while the buttons are switched off: <see cref="DrawPermanentDebug"/>.</summary>
    public bool m_AlwaysEnabled { get; init; }

    protected Rect Area { get; private set; }

    private float ButtonWidthRatio => 1f / m_AdjustedNbGUIButtons.X;

    private float ButtonHeightRatio => 1f / m_AdjustedNbGUIButtons.Y;

    /// <param name="showsButtons">Whether they are switched on, and nothing is in their way.</param>
    public void Draw(Rect area, bool showsButtons = true)
    {
        if (area.Width <= 0 || area.Height <= 0 || !(showsButtons || m_AlwaysEnabled))
        {
            return;
        }
        if (!area.Equals(Area))
        {
            Area = area;
            InitializeGrid(m_NbGUIButtons);
        }
        DrawPermanentDebug();
        if (showsButtons)
        {
            DrawDeviceDebug();
        }
    }

    /// <param name="widthUnit">Cells beside each other.</param>
    /// <param name="heightUnit">Cells below each other.</param>
    public Rect GetButtonRect(int buttonIndex_X, int buttonIndex_Y, float widthUnit = 1, float heightUnit = 1) => new(
        Area.X + (int)Area.Width * buttonIndex_X / m_AdjustedNbGUIButtons.X, Area.Y + (int)Area.Height * buttonIndex_Y / m_AdjustedNbGUIButtons.Y,
        ButtonWidthRatio * Area.Width * widthUnit, ButtonHeightRatio * Area.Height * heightUnit);

    /// <summary>Fits a grid that was laid out for a screen of 4:3 into the room that there is.</summary>
    public void InitializeGrid(Vector2Int gridSize)
    {
        m_NbGUIButtons = gridSize;
        m_AdjustedNbGUIButtons = new Vector2Int(Math.Max(gridSize.X, (int)MathF.Round(Area.Width / Area.Height / DEFAULT_SCREEN_ASPECT * gridSize.X)), gridSize.Y);
        m_BaseStyle = null;
    }

    protected virtual GuiStyle GetButtonStyle()
        => m_BaseStyle ??= Gui.Skin.Button with { FontSize = Math.Max(SmallestFont, (int)(m_FontSizeRatio * Area.Height)), WrapsWords = true, Padding = 2 };

    /// <inheritdoc cref="m_AlwaysEnabled"/>
    protected virtual void DrawPermanentDebug()
    {
    }

    protected abstract void DrawDeviceDebug();

    protected bool Button(int column, int row, string text) => Gui.Button(GetButtonRect(column, row), text, GetButtonStyle());

    protected void Label(int column, int row, string text) => Gui.Label(GetButtonRect(column, row), text, Gui.Skin.Label with { FontSize = SmallestFont });
}
