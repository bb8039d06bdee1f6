using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Numbers;
using Newtonsoft.Json;

namespace Roded.KELDA.SVGTools;

/// <summary>Names and formats that all makers of colouring pictures share, and the notes about each picture.</summary>
public static class SVGConstants
{
    /// <summary>Units of a drawing in one of the world.</summary>
    public const float SVG_PIXELS_PER_UNIT = 100;

    public const int SVG_HIGH_RESOLUTION = 1080;
    public const int SVG_LOW_RESOLUTION = 480;
    public const float SVG_OUTLINE_ZOOM_FACTOR = 5;
    public const float SVG_LAYER_ZOOM_FACTOR = 10;
    public const string JSON_EXTENSION = ".json";

    /// <summary>Where all split drawings lie, among the content.</summary>
    public const string RESOURCE_MAIN_FOLDER_PATH = "SVG/SplitSVG";

    public const string RESOURCE_JSON_PATH = RESOURCE_MAIN_FOLDER_PATH + "/{0}/";

    /// <summary>The colours of a picture as its painter meant them, and which layers have each.</summary>
    [Serializable]
    public sealed class SVGImageData
    {
        public int PieceCount;
        public List<SVGColourGrouping> ColourGroups = [];

        /// <summary>The layers that have the same colour.</summary>
        [Serializable]
        public sealed class SVGColourGrouping
        {
            public List<int> PieceIndexList = [];

            /// <summary>With a "#" when it is to be read as a colour again.</summary>
            public string ColourHex = "#000000";

            private Color m_ColourCache;

            public Color GetColour()
            {
                if (m_ColourCache.ToKELDAHex() != ColourHex && Color.TryParse(ColourHex, out var colour))
                {
                    m_ColourCache = colour;
                }
                return m_ColourCache;
            }

            public void Serialize(BinaryWriter writer)
            {
                writer.Write(PieceIndexList.Count);
                PieceIndexList.ForEach(writer.Write);
                writer.Write(ColourHex);
            }
        }

        public void AddPiece(string colourHex, int index)
        {
            if (!ContainsColour(colourHex))
            {
                ColourGroups.Add(new SVGColourGrouping { ColourHex = colourHex });
            }
            foreach (var group in ColourGroups.Where(group => group.ColourHex == colourHex && !group.PieceIndexList.Contains(index)))
            {
                group.PieceIndexList.Add(index);
            }
        }

        public void AddPiece(Color colour, int index) => AddPiece(colour.ToKELDAHex(), index);

        public bool ContainsColour(string colourHex) => ColourGroups.Exists(group => group.ColourHex == colourHex);

        public bool ContainsColour(Color colour) => ContainsColour(colour.ToKELDAHex());

        /// <summary>Puts the colour with the most pieces first.</summary>
        public void SortByPieceCount() => ColourGroups = [.. ColourGroups.OrderByDescending(static group => group.PieceIndexList.Count)];

        /// <summary>By red, then green, then blue.</summary>
        public void SortByHexValue() => ColourGroups = [.. ColourGroups.Order(Comparer<SVGColourGrouping>.Create(static (a, b) => Compare(a.GetColour(), b.GetColour())))];

        public List<string> GetColourOrderData() => ColourGroups.ConvertAll(static group => group.ColourHex);

        public void Serialize(BinaryWriter writer)
        {
            writer.Write(ColourGroups.Count);
            ColourGroups.ForEach(group => group.Serialize(writer));
            writer.Write(PieceCount);
        }

        private static int Compare(Color a, Color b)
            => !Maths.Approximately(a.R, b.R) ? a.R.CompareTo(b.R) : !Maths.Approximately(a.G, b.G) ? a.G.CompareTo(b.G) : Maths.Approximately(a.B, b.B) ? 0 : a.B.CompareTo(b.B);
    }

    [Serializable]
    public struct ColorOrderData
    {
        public List<string> ColorOrder;

        [JsonIgnore]
        public readonly bool IsValid => ColorOrder is not null;
    }
}
