/*
 * Keeps a registry of cameras by name and applies one shared aspect calculation to them. Reading
 * Instance creates the manager on demand, and OnCreated then makes the main and interface cameras
 * from prefabs. OnFrame compares the window's size with the last one handled and calls
 * RecalculateAspect when it differs. Destroyed cameras can stay in the dictionary until their name
 * is removed or reused, so lookups and loops test with Alive.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras.Layouts;
using Roded.Sprites;

namespace Roded.Cameras;

/// <summary>Knows all cameras by name, and makes the two that are always there: one for the world, one for the interface.</summary>
public sealed class CameraManager : SceneComponent
{
    private const string MainCameraName = "MainCamera";
    private const string GUICameraName = "GUICamera";

    /// <summary>Units of the interface from bottom to top.</summary>
    private const float ReferenceHeight = 768;

    private static CameraManager s_instance;

    private readonly Dictionary<string, Camera> _cameras = [];
    private readonly CameraSizeCalculator _cameraResizer = new();
    private Vector2 _screen;

    public event Action PreCreate;
    public event Action PostCreate;
    public event Action PreDestroy;
    public event Action PostDestroy;

    public static event Action OnOrthograpicCameraSizeChanged;

    [AliveOrNull]
    public static CameraManager Instance
    {
        get
        {
            Init();
            return IfAlive(s_instance);
        }
    }

    /// <summary>The one that is there, or null: this makes none.</summary>
    [AliveOrNull]
    public static CameraManager Existing => IfAlive(s_instance);

    /// <summary>
    /// Unlike Instance this creates nothing, so code that is shutting down can ask without bringing
    /// a manager to life.
    /// </summary>
    public static bool IsInstanceNull => !Alive(s_instance);

    public Camera MainCamera { get; private set; }

    public SceneCameraSetup CameraSetup { get; set; }

    /// <summary>
    /// Goes through the indexer, so a missing camera also logs an error.
    /// </summary>
    [AliveOrNull]
    public Camera GUICamera => this[GUICameraName];

    /// <summary>
    /// A fresh list, so cameras may be registered or removed while a caller loops over it. It can
    /// hold names whose camera is already destroyed.
    /// </summary>
    public List<string> RegisteredKeys => [.. _cameras.Keys];

    [AliveOrNull]
    public Camera this[string name]
    {
        get
        {
            if (_cameras.TryGetValue(name, out var camera) && Alive(camera))
            {
                return camera;
            }
            EngineLog.Error("Camera is not registered", this);
            return null;
        }
    }

    public static void Init()
    {
        // Nothing is made before the app runs or while it quits, so Instance can be null and
        // callers must check.
        if (IsInstanceNull && App.IsRunning && !App.IsQuitting)
        {
            var thing = new SceneObject("CameraManager");
            thing.AddComponent<CameraManager>();
            thing.KeepAcrossScenes();
        }
    }

    public void RegisterCamera(string name, Camera camera, bool applyAspect)
    {
        if (string.IsNullOrEmpty(name))
        {
            EngineLog.Error("Cannot register a camera with a null or empty string name.", this);
            return;
        }
        // Only a living holder blocks a name; one left behind by a destroyed camera may be taken
        // over.
        if (_cameras.TryGetValue(name, out var known) && Alive(known))
        {
            EngineLog.Error("Camera with this name already exists!", this);
            return;
        }
        // The manager passes false for its own two cameras, which get their aspect from
        // RecalculateAspect at the end of OnCreated.
        if (applyAspect)
        {
            ApplyAspect(camera);
        }
        _cameras[name] = camera;
    }

    public void UnregisterCamera(string name)
    {
        if (!_cameras.Remove(name))
        {
            EngineLog.Warning("Camera already removed!", this);
        }
    }

    /// <summary>Whether the name belongs to this very camera.</summary>
    public bool IsRegistered(string name, Camera camera) => _cameras.TryGetValue(name ?? "", out var known) && known == camera;

    public void ApplyAspect(Camera camera) => _cameraResizer.ApplyAspect(camera);

    /// <summary>
    /// The sprite scale set at the end is a whole number: a window 1080 high gives 1080 / 768,
    /// about 1.41, and so 2.
    /// </summary>
    public void RecalculateAspect()
    {
        // Remembered so that OnFrame stays quiet until the size changes again.
        _screen = new Vector2(Window.Width, Window.Height);
        _cameraResizer.CalculateAspect();
        foreach (var camera in _cameras.Values.Where(Alive))
        {
            ApplyAspect(camera);
        }
        // Rounded up, so that no picture of the interface is drawn larger than it was painted.
        RodedSprite.ScreenScale = MathF.Ceiling(Window.Height / ReferenceHeight);
    }

    /// <summary>
    /// Reaches only the main and interface cameras; others in the registry keep their size. The
    /// event is raised even when neither camera is there.
    /// </summary>
    public void ChangeOrthographicSize(float size)
    {
        if (Alive(MainCamera))
        {
            MainCamera.OrthographicSize = size;
        }
        if (GUICamera is { } gui)
        {
            gui.OrthographicSize = size;
        }
        Guard.Raise(OnOrthograpicCameraSizeChanged);
    }

    public void SetAllCamerasEnabled(bool enabled, List<string> excluded = null)
    {
        foreach (var (name, camera) in _cameras)
        {
            // A null list excludes nobody, because null is not equal to true.
            if (Alive(camera) && excluded?.Contains(name) != true)
            {
                camera.ComponentEnabled = enabled;
            }
        }
    }

    protected override void OnCreated()
    {
        // While another manager lives, this one makes no cameras and never becomes s_instance, so
        // its OnFrame does nothing either.
        if (!IsInstanceNull)
        {
            EngineLog.Warning("CameraManager has already been initialized.", this);
            return;
        }
        // Set before the events and cameras, so that a handler reading Instance gets this manager
        // instead of starting a second.
        s_instance = this;
        CameraSetup = SceneCameraSetup.GetCameraSetup();
        _cameraResizer.CalculateAspect();
        Guard.Raise(PreCreate);
        MainCamera = Create(MainCameraName);
        Create(GUICameraName);
        Guard.Raise(PostCreate);
        // Comes after both cameras are registered, since it reaches only those in the dictionary.
        RecalculateAspect();
    }

    // Windows change their shape while the game runs.
    protected override void OnFrame()
    {
        if (s_instance == this && !_screen.Equals(new Vector2(Window.Width, Window.Height)))
        {
            RecalculateAspect();
        }
    }

    protected override void OnDestroyed()
    {
        Guard.Raise(PreDestroy);
        // A duplicate leaves the field alone, so its end does not unseat the working manager.
        if (s_instance == this)
        {
            s_instance = null;
        }
        Guard.Raise(PostDestroy);
    }

    private Camera Create(string name)
    {
        var template = Resources.Load<SceneObject>("Prefabs/Cameras/" + name);
        // Without its prefab the name stays unregistered, and MainCamera can be null.
        if (!Alive(template))
        {
            EngineLog.Error($"There is no camera \"Prefabs/Cameras/{name}\".", this);
            return null;
        }
        var copy = Instantiate(template);
        copy.KeepAcrossScenes();
        var camera = copy.GetComponent<Camera>();
        RegisterCamera(name, camera, applyAspect: false);
        return camera;
    }
}
