using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Hardware;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Makes the textures of the paintings that hang in the world, one after the other while nobody colours.</summary>
public class RenderCaptureHandler : SceneComponent, IDisposable
{
    private const int TextureWidth = 320;
    private const int TextureHeight = 240;
    private const float TextureScale = 2.5f;

    // Inches: on a larger screen one would see the dots.
    private const float ScreenSizeThreshold = 20;

    // The picture is drawn so many times as wide and high, and then made smaller.
    private const int Finer = 2;

    /// <summary>Table and paper, which don't belong on the wall.</summary>
    [Authored]
    private SceneObject m_ActivityBackground;

    private readonly List<PaintingOverworldController.OverworldPaintingData> _overworldRenderQueue = [];
    private PaintingActivityController _activityController;
    private PaintingOverworldController.OverworldPaintingData _currentOverworldRenderData;

    // Serves one picture after the other: its dots alone take megabytes.
    private RenderTexture _canvas;

    // Reads the canvas beside the game.
    private Task<Texture> _shrinking;

    public List<PaintingOverworldController.OverworldPaintingData> OverworldRenderQueue => _overworldRenderQueue;

    /// <summary>A picture is loaded for a wall; nobody else can have it meanwhile.</summary>
    public bool IsRendering => _currentOverworldRenderData is not null;

    private ColoringAssetHandler Pictures => _activityController.PaintingAssetHandler;

    public void Initialize(PaintingActivityController activity) => _activityController = activity;

    public void Dispose()
    {
        Destroy(_canvas);
        (_activityController, _currentOverworldRenderData, _canvas, _shrinking) = (null, null, null, null);
        _overworldRenderQueue.Clear();
    }

    public void RenderNextInQueue()
    {
        if (IsRendering || _overworldRenderQueue.Count == 0)
        {
            return;
        }
        var next = _overworldRenderQueue[0];
        _overworldRenderQueue.RemoveAt(0);
        // The painting on the wall may have been destroyed meanwhile.
        if (Alive(next.DisplayMaterial) && next.ActivePaintingReference is not null)
        {
            _currentOverworldRenderData = next;
            Pictures.LoadLevel(next.ActivePaintingReference, OnLevelLoaded, () => _currentOverworldRenderData = null);
        }
    }

    /// <summary>A picture of the activity's camera, without table and paper. It belongs to the caller.</summary>
    public Texture GenerateRender()
    {
        Draw();
        return Shrink(_canvas);
    }

    // Onto the canvas, which is so many times finer.
    private void Draw()
    {
        // The picture before must be finished, or it would show a part of this one.
        _shrinking?.Wait();
        var scale = !BenchmarkService.IsLowTierDevice && ZARQHardwareManager.DeviceScreenSize >= ScreenSizeThreshold ? TextureScale : 1;
        var (width, height) = ((int)(TextureWidth * scale), (int)(TextureHeight * scale));
        _canvas = IfAlive(_canvas) ?? new RenderTexture(width * Finer, height * Finer);
        _canvas.Clear(default);
        var camera = _activityController.GameCamera;
        var (viewport, wasOn) = (camera.Viewport, camera.ComponentEnabled);
        m_ActivityBackground.SetActive(false);
        (camera.ComponentEnabled, camera.Target, camera.Viewport) = (true, _canvas, new(0, 0, 1, 1));
        try
        {
            camera.Render();
            _canvas.ReadBack();
        }
        finally
        {
            (camera.ComponentEnabled, camera.Target, camera.Viewport) = (wasOn, null, viewport);
            m_ActivityBackground.SetActive(true);
        }
    }

    // Each pixel is the average of several, so that lines have no steps. Transparent ones don't count for the colour.
    private static Texture Shrink(RenderTexture canvas)
    {
        var texture = new Texture(canvas.Width / Finer, canvas.Height / Finer);
        var (dots, shrunk, width) = (canvas.Pixels, texture.Pixels, texture.Width);
        for (var i = 0; i < shrunk.Length; i++)
        {
            var corner = (i / width * width * Finer + i % width) * Finer;
            int r = 0, g = 0, b = 0, a = 0;
            for (var y = 0; y < Finer; y++)
            {
                foreach (var dot in dots.AsSpan(corner + y * width * Finer, Finer))
                {
                    (r, g, b, a) = (r + dot.R * dot.A, g + dot.G * dot.A, b + dot.B * dot.A, a + dot.A);
                }
            }
            shrunk[i] = a == 0 ? new Color32(255, 255, 255, 0) : new Color32((byte)(r / a), (byte)(g / a), (byte)(b / a), (byte)(a / (Finer * Finer)));
        }
        return texture;
    }

    private void OnLevelLoaded()
    {
        if (_currentOverworldRenderData is not { } wall)
        {
            return;
        }
        if (wall.SaveDatas.Count > 0)
        {
            Pictures.SetAlreadyColoredPieces(wall.SaveDatas, wall.ActivePaintingReference);
        }
        var hasWall = Alive(wall.DisplayMaterial);
        if (hasWall)
        {
            Draw();
        }
        Pictures.UnloadLevel(wall.ActivePaintingReference, removeFromList: true);
        if (!hasWall)
        {
            _currentOverworldRenderData = null;
            return;
        }
        // This runs in the background, as a picture has half a million pixels and the game must go on.
        var canvas = _canvas;
        var shrinking = _shrinking = Task.Run(() => Shrink(canvas));
        Loading.GoOnAfter(shrinking, () =>
        {
            if (_shrinking != shrinking)
            {
                // This was disposed meanwhile, and perhaps begins anew.
                Destroy(shrinking.Result);
                return;
            }
            (_currentOverworldRenderData, _shrinking) = (null, null);
            if (Alive(wall.DisplayMaterial))
            {
                wall.Show(shrinking.Result);
            }
            else
            {
                Destroy(shrinking.Result);
            }
        });
    }
}
