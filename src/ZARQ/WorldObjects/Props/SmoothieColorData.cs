using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using static ZARQ.WorldObjects.FruitController;

namespace ZARQ.WorldObjects;

/// <summary>The colours of juice, and how two of them mix.</summary>
public sealed class SmoothieColorData : DataAsset
{
    [Authored]
    private List<ColorData> m_ColorDatas = [];

    /// <summary>Mixes two primary colours to a third. A colour that is mixed already doesn't change.</summary>
    public static eFruitType MixFruits(eFruitType one, eFruitType two)
    {
        if (one == eFruitType.NONE || one == two)
        {
            return two;
        }
        if (two == eFruitType.NONE)
        {
            return one;
        }
        var hasRed = AnyEquals(one, two, eFruitType.RED);
        var hasYellow = AnyEquals(one, two, eFruitType.YELLOW);
        return AnyEquals(one, two, eFruitType.BLUE) ? hasYellow ? eFruitType.GREEN : hasRed ? eFruitType.MAGENTA : one
            : hasYellow && hasRed ? eFruitType.ORANGE
            : one;
    }

    public static bool AnyEquals(eFruitType one, eFruitType two, eFruitType value) => one == value || two == value;

    /// <summary>White for an unknown colour.</summary>
    public Color GetColorByFruitType(eFruitType type) => m_ColorDatas.Find(known => known.m_FruitType == type)?.m_Color ?? Color.White;

    public Color GetRandomColor() => GetRandomColor(m_ColorDatas);

    public Color GetRandomColorExceptRed() => GetRandomColor(m_ColorDatas.FindAll(static known => known.m_FruitType != eFruitType.RED));

    private Color GetRandomColor(List<ColorData> colors) => GetColorByFruitType(MixFruits(colors.GetRandom().m_FruitType, colors.GetRandom().m_FruitType));

    [Serializable]
    public sealed class ColorData
    {
        public string m_Name = "";
        public eFruitType m_FruitType;
        public Color m_Color;
    }
}
