using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Threading.Tasks;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Newtonsoft.Json;
using Roded.Extensions;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Saving;
using Roded.Services;
using Roded.Types;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// A canvas on the ground. Pups paint it with tools that they carry over it, and get treats when nearly all of it is painted. The picture
/// is saved for some days.
/// </summary>
public class WorldDrawController : BaseDrawController, ISerializable
{
    private const long MinDeviceFreeSpaceAvailable = 5;
    private const string DrawingSavePath = "QXVDrawings";
    private const string PayoffDoneSaveKey = "PayoffDone";

    /// <summary>Which places of the world are the picture's lower left and upper right corner.</summary>
    [Authored, Needed]
    private Transform _worldUVMin;

    [Authored, Needed]
    private Transform _worldUVMax;

    /// <summary>Degrees.</summary>
    [Authored]
    private MinMaxFloat _randomRotationRange = new(-50, 50);

    /// <summary>For tools without a brush of their own: each print is another one.</summary>
    [Authored]
    private List<BrushData> _brushTextures = [];

    [Authored]
    private ParticleEmitter _mainParticle;

    [Authored]
    private ParticleEmitter _splashParticle;

    /// <summary>The radius of the part that counts, in metres.</summary>
    [Authored]
    private float _mainCanvasRadius = 1;

    [Authored]
    private Transform _canvasCenter;

    [Authored]
    private int _numberOfPointsPerRadius = 3;

    [Authored]
    private int _numberOfDiameters = 4;

    /// <summary>The share that has to be painted.</summary>
    [Authored]
    private float _payoffRatio = 0.8f;

    /// <summary>Begins in this state while it keeps a picture that was finished: the town forgets states each morning, but no picture.</summary>
    [Authored]
    private WorldObjectState _finishedState;

    /// <summary>Whether developers see which points count, and which are painted.</summary>
    [Authored]
    private bool _drawDebug;

    /// <summary>Gets a copy of the picture on request.</summary>
    [Authored]
    private Renderer _debugRenderer;

    [Authored]
    private string _saveTextureName = "";

    [Authored]
    private int _daysForReset = 1;

    [Authored]
    private string _daySaveKey = "";

    [Authored]
    private string _drawnPointsSaveKey = "";

    private readonly DebugRings _debugRings = new();
    private Texture _debugTexture;
    private bool _randomizeAvailableTextures;
    private bool _hasNewSaveData;
    private Task<bool> _saving;
    private TextureCopy _copyToSave;

    // Null where nothing counts.
    private PaintedShare _painted;
    private bool _isPayoffDone;
    private bool _isEraser;

    [Serializable]
    public struct BrushData
    {
        public Texture BrushTexture;
        public float BrushSize;
    }

    /// <summary>The painted part of the points that count.</summary>
    public float PaintedRatio => _painted?.Ratio ?? 0;

    private bool IsFull => _painted is not null && PaintedRatio >= _payoffRatio;

    protected override bool Erases => _isEraser;

    private string SavedFile => Path.Combine(DrawingSavePath, _saveTextureName);

    private DateTime Stale => ValidatedTimeHelper.CurrentTime.AddDays(-(_daysForReset + 1));

    public override void Initialize(WorldObject worldObject)
    {
        m_Renderer.SceneObject.SetActive(true);
        _randomizeAvailableTextures = false;
        base.Initialize(worldObject);
        Hear<DrawingGameEvent>(OnDrawingEvent);
        Saves.Writing += SaveRenderedTexture;
        AtEnd(() => Saves.Writing -= SaveRenderedTexture);
    }

    public override void Dispose()
    {
        SaveRenderedTexture();
        Destroy(_debugTexture);
        base.Dispose();
    }

    public override void SetActive(bool active, bool createOrDeleteDrawTexture)
    {
        base.SetActive(active, createOrDeleteDrawTexture);
        if (!active)
        {
            _randomizeAvailableTextures = _isEraser = false;
        }
    }

    /// <summary>A fresh canvas can be filled again.</summary>
    public override void ResetController(bool deleteDrawTexture, bool resetBrush)
    {
        base.ResetController(deleteDrawTexture, resetBrush);
        BeginToCount();
        _isPayoffDone = _hasNewSaveData = false;
        DeleteSavedTexture();
        WorldObject?.SaveState();
    }

    public void DrawAtPosition(Vector3 origin, Vector3 direction) => DrawOnRayHit(new Ray(origin, direction));

    public void DrawDebugTexture()
    {
        if (Alive(m_DrawTexture) && IfAlive(_debugRenderer)?.Material is { } shown)
        {
            Destroy(_debugTexture);
            shown.SetTexture(m_RenderTexturePropertyName, _debugTexture = m_DrawTexture.ToTexture2D());
        }
    }

    /// <param name="texture">Without one each print is chosen by chance.</param>
    /// <param name="size">At 2 it leaves its own dots; below, it grows.</param>
    public void SetBrush(Texture texture, bool isEraser, float size, Gradient splashColor, Gradient mainParticleColor)
    {
        (_currentBrush, m_BrushSize, _isEraser) = (texture, size, isEraser);
        _randomizeAvailableTextures = !Alive(texture) && _brushTextures.Count > 0;
        if (_randomizeAvailableTextures)
        {
            _currentBrush = _brushTextures[0].BrushTexture;
        }
        IfAlive(_mainParticle)?.ColorOverLife = mainParticleColor;
        IfAlive(_splashParticle)?.ColorOverLife = splashColor;
    }

    public Hashtable Serialize() => new() { [PayoffDoneSaveKey] = _isPayoffDone };

    public void Deserialize(Hashtable data)
    {
        _isPayoffDone = data[PayoffDoneSaveKey] is true;
        BeginToCount();
        LoadSavedTexture();
        if (!_isPayoffDone && IsFull && Alive(_finishedState))
        {
            _isPayoffDone = true;
            WorldObject?.SetInitialState(_finishedState);
        }
    }

    protected override void DrawBrushOnTexture(Texture brushTexture, RectCreationData data)
    {
        if (_randomizeAvailableTextures)
        {
            var brush = _brushTextures[SharedRandom.Range(0, _brushTextures.Count)];
            _rotation = SharedRandom.Range(_randomRotationRange.Min, _randomRotationRange.Max);
            (brushTexture, data) = (brush.BrushTexture, data with { BrushSize = brush.BrushSize });
        }
        base.DrawBrushOnTexture(brushTexture, data);
    }

    protected override void OnDrawingPositionHit(RayHit hit)
    {
        OnDrawing(hit.Point);
        Vector3 min = _worldUVMin.Position, max = _worldUVMax.Position;
        if (!DrawAt(new Vector2((hit.Point.X - min.X) / (max.X - min.X), (hit.Point.Z - min.Z) / (max.Z - min.Z))))
        {
            return;
        }
        if (Alive(_mainParticle))
        {
            _mainParticle.Stop();
            _mainParticle.Transform.Position = hit.Point with { Y = _mainParticle.Transform.Position.Y };
            _mainParticle.Play();
        }
        Count(hit.Point);
        _hasNewSaveData = true;
        Saves.MarkChanged();
    }

    private void OnDrawingEvent(DrawingGameEvent drawing)
    {
        if (!drawing.Concerns(WorldObject))
        {
            return;
        }
        if (drawing.EventType == DrawingGameEvent.eEventType.ClearCanvas)
        {
            DeleteSavedTexture();
        }
        else if (drawing.EventType == DrawingGameEvent.eEventType.OutsideZone)
        {
            SaveRenderedTexture();
        }
    }

    private void BeginToCount()
    {
        _painted = Alive(_canvasCenter) ? new PaintedShare(_canvasCenter, _mainCanvasRadius, _numberOfPointsPerRadius, _numberOfDiameters) : null;
        ShowCounted();
    }

    private void ShowCounted()
    {
        if (_drawDebug)
        {
            _painted?.Show(_debugRings);
        }
    }

    private void Count(Vector3 position)
    {
        if (_isPayoffDone)
        {
            return;
        }
        _painted?.Mark(position, isPainted: !_isEraser);
        ShowCounted();
        if (_isEraser || !IsFull)
        {
            return;
        }
        _isPayoffDone = true;
        WorldObject?.SaveState();
        DrawingGameEvent.SendEvent(DrawingGameEvent.eEventType.Payoff, WorldObject);
    }

    // The encoder works on a copy while the game goes on; when the disk doesn't take it, the picture from before is still there, and it is
    // tried again the next time.
    private void SaveRenderedTexture()
    {
        _hasNewSaveData |= _saving is { IsCompletedSuccessfully: true, Result: false };
        if (!_hasNewSaveData || !Alive(m_DrawTexture) || SaveManager.Existing is not { } saves
            || CoreServices.Get<IHardwareService>()?.GetDevice<IStorage>() is not { } storage)
        {
            return;
        }
        if (storage.AvailableFreeSpace <= MinDeviceFreeSpaceAvailable)
        {
            UserFiles.GiveUp(SavedFile);
            return;
        }
        _hasNewSaveData = false;
        if (_saving is { IsCompleted: false } || _copyToSave?.IsOf(m_DrawTexture) != true)
        {
            // The encoder may still read that one.
            _copyToSave = new TextureCopy(m_DrawTexture);
        }
        _copyToSave.Update();
        var copy = _copyToSave.Texture;
        _saving = UserFiles.WriteLater(() => PictureFile.ToPng(copy), [SavedFile]);
        saves.Save(_daySaveKey, ValidatedTimeHelper.CurrentTime.ToString(CultureInfo.InvariantCulture), allowICloud: true);
        saves.Save(_drawnPointsSaveKey, JsonConvert.SerializeObject(_painted?.Points ?? []), allowICloud: true);
    }

    private void LoadSavedTexture()
    {
        if (SaveManager.Existing is not { } saves)
        {
            return;
        }
        if (ValidatedTimeHelper.IsOver(saves.Load(_daySaveKey, ""), _daysForReset))
        {
            // The clock may be wrong, so the file waits for the next picture.
            return;
        }
        if (!_isPayoffDone)
        {
            RestoreCount(saves.Load(_drawnPointsSaveKey, "[]"));
        }
        if (UserFiles.Read(SavedFile) is { } bytes)
        {
            // A damaged one leaves a blank canvas.
            var picture = PictureFile.Read(bytes, _saveTextureName);
            BlitSavedTexture(picture);
            Destroy(picture);
        }
    }

    private void RestoreCount(string text)
    {
        try
        {
            _painted?.Restore(JsonConvert.DeserializeObject<bool[]>(text) ?? []);
        }
        catch (JsonException exception)
        {
            EngineLog.Warning($"What was painted on \"{_saveTextureName}\" can't be counted: {exception.Message}", this);
        }
    }

    private void DeleteSavedTexture()
    {
        if (UserFiles.Exists(SavedFile))
        {
            UserFiles.DeleteLater(SavedFile);
        }
        SaveManager.Existing?.Save(_daySaveKey, Stale.ToString(CultureInfo.InvariantCulture), allowICloud: true);
    }
}
