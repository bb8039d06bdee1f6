using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Extensions;
using Roded.KELDA.SVGTools;

namespace ZARQ.WorldObjects;

/// <summary>
/// Holds the pictures that are being coloured or painted onto a wall. All copies of a picture share their colours, so each is put back to
/// how it began when it comes and when it goes.
/// </summary>
public class ColoringAssetHandler : SceneComponent, IDisposable
{
    /// <summary>The material of a piece that has a colour.</summary>
    [Authored]
    private Material m_ColouredMaterial;

    private readonly Dictionary<PolygonCollider, ColourablePieceData> _colourablePieceDatas = [];
    private readonly Dictionary<AssetReference, LoadedSvgLevel> _loadedLevels = [];

    /// <summary>The pieces of the picture that was enabled last, in their order.</summary>
    public IReadOnlyDictionary<PolygonCollider, ColourablePieceData> ColourablePieceDatas => _colourablePieceDatas;

    /// <summary>The colour of one piece, as it is kept.</summary>
    [Serializable]
    public struct ColorSaveData
    {
        public int Index;
        public float R;
        public float G;
        public float B;

        public readonly Color Color => new(R, G, B);

        /// <summary>Four a piece, as saves hold plain numbers.</summary>
        public static List<float> ToNumbers(List<ColorSaveData> colors) => [.. colors.SelectMany(static one => (float[])[one.Index, one.R, one.G, one.B])];

        /// <summary>Reads saved colours, and leaves out invalid ones.</summary>
        public static IEnumerable<ColorSaveData> FromNumbers(List<float> numbers) => (numbers ?? []).Chunk(4)
            .Where(static part => part.Length == 4 && part[0] is >= 0 and < 1000 && part.All(float.IsFinite)).Select(static part => new ColorSaveData { Index = (int)part[0], R = part[1], G = part[2], B = part[3] });
    }

    public sealed class ColourablePieceData(int index, SVGLevel.SVGObject svgObject)
    {
        public int Index { get; } = index;

        public SVGLevel.SVGObject SvgObject { get; } = svgObject;

        public Color CurrentColor { get; set; } = svgObject.Color;

        /// <summary>How far the last touch has to spread to fill it.</summary>
        public float PieceSize { get; set; }
    }

    private sealed class LoadedSvgLevel(ColoringAssetHandler owner, AssetReference reference, Action loaded, Action failed)
    {
        private AssetHandle<SceneObject> _load;
        private AssetHandle<SceneObject> _instance;

        public SVGLevel SvgLevel { get; private set; }

        public void Start()
        {
            _load = reference.LoadAsync<SceneObject>();
            _load.Completed += OnLoaded;
        }

        public void Release()
        {
            IfAlive(SvgLevel)?.ResetLevelColors();
            SvgLevel = null;
            if (_load is not null)
            {
                _load.Completed -= OnLoaded;
                _load = null;
                reference.Release();
            }
            // An asset that is still loading is released as soon as it comes.
            _instance?.Release();
            _instance = null;
        }

        private void OnLoaded(AssetHandle<SceneObject> load)
        {
            load.Completed -= OnLoaded;
            _instance = reference.InstantiateAsync(owner.Transform);
            _instance.Completed += OnInstantiated;
        }

        private void OnInstantiated(AssetHandle<SceneObject> instance)
        {
            instance.Completed -= OnInstantiated;
            if (_instance != instance)
            {
                return;
            }
            SvgLevel = Alive(instance.Result) ? instance.Result.GetComponent<SVGLevel>() : null;
            if (!Alive(SvgLevel))
            {
                EngineLog.Error($"There is no picture \"{reference}\"");
                owner.UnloadLevel(reference, removeFromList: true);
                Guard.Raise(failed);
                return;
            }
            SvgLevel.ResetLevelColors();
            Guard.Raise(loaded);
        }
    }

    /// <param name="onFailed">Instead, when there is no such picture; it is forgotten then.</param>
    public void LoadLevel(AssetReference levelID, Action onLevelLoaded, Action onFailed = null)
    {
        if (_loadedLevels.ContainsKey(levelID))
        {
            EngineLog.Error("Level is already loaded or is currently loading");
            return;
        }
        (_loadedLevels[levelID] = new LoadedSvgLevel(this, levelID, onLevelLoaded, onFailed)).Start();
    }

    /// <summary>From now on this one is coloured.</summary>
    public void EnableLevel(AssetReference levelID)
    {
        if (Find(levelID, "Level not loaded. Load level first") is not { } level)
        {
            return;
        }
        _colourablePieceDatas.Clear();
        for (var i = 0; i < level.LayerVisuals.Count; i++)
        {
            if (level.LayerVisuals[i] is { } piece && Alive(piece.m_Collider) && piece.m_Collider.Paths.Count > 0)
            {
                _colourablePieceDatas[piece.m_Collider] = new ColourablePieceData(i, piece);
            }
        }
    }

    public void SetParent(AssetReference levelID, Transform parent, bool resetTransform)
    {
        if (Find(levelID, "No Such Level") is { } level)
        {
            level.Transform.SetParent(parent);
            if (resetTransform)
            {
                level.Transform.SetIdentity();
            }
        }
    }

    public void SetAlreadyColoredPieces(List<ColorSaveData> colors, AssetReference levelID)
    {
        if (Find(levelID, "No Such Level") is not { } level)
        {
            return;
        }
        foreach (var saved in colors)
        {
            if (level.LayerVisuals.ElementAtOrDefault(saved.Index) is not { } piece)
            {
                EngineLog.Error($"No layer at index {saved.Index}");
                continue;
            }
            if (piece.Color.WithAlpha(1) != saved.Color)
            {
                piece.Paint(saved.Color);
            }
            piece.m_Renderer.Material = m_ColouredMaterial;
        }
    }

    public void UnloadLevel(AssetReference levelID, bool removeFromList)
    {
        if (!_loadedLevels.TryGetValue(levelID, out var loaded))
        {
            EngineLog.Error("Level is not loaded");
            return;
        }
        loaded.Release();
        if (removeFromList)
        {
            _loadedLevels.Remove(levelID);
        }
    }

    public void ClearData()
    {
        _colourablePieceDatas.Clear();
        foreach (var level in _loadedLevels.Keys)
        {
            UnloadLevel(level, removeFromList: false);
        }
        _loadedLevels.Clear();
    }

    public void Dispose() => ClearData();

    [AliveOrNull]
    private SVGLevel Find(AssetReference levelID, string complaint)
    {
        if (_loadedLevels.TryGetValue(levelID, out var loaded))
        {
            return IfAlive(loaded.SvgLevel);
        }
        EngineLog.Error(complaint);
        return null;
    }
}
