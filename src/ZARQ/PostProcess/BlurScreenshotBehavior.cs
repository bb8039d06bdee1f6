/*
 * Takes one blurred picture of the town, lays it on a sheet and fades it in behind objects that
 * are moved to a layer of their own. Initialize must run first, as it copies the material and
 * records the layers that the other steps use. TriggerBehavior swaps layers, takes the picture and
 * starts the fade, and UpdateBehaviour carries the fading value to the material.
 * DeactivateBehavior puts the layers back, fades out and only then drops the picture. The touch
 * manager's camera is exchanged for the same time.
 */
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.PostProcessing;
using Roded.Touches;
using ZARQ.Culling;
using ZARQ.WorldObjects;

namespace ZARQ;

/// <summary>Shows a thing sharply before a blurred picture of the town. Fingers reach the thing, but nothing behind the picture.</summary>
public class BlurScreenshotBehavior : WorldObjectBehavior
{
    private const string ColorKey = "_Color";
    private const string TextureKey = "_MainTex";

    /// <summary>Shows the picture.</summary>
    [Authored]
    private Renderer m_BackgroundRenderer;

    [Authored, Needed]
    private Camera m_BlurCamera;

    /// <summary>Draws the sharp parts from the place of the town's camera.</summary>
    [Authored, Needed]
    private Camera m_GameplayCamera;

    [Authored, Needed]
    private Camera m_OrthoCamera;

    [Authored, Needed]
    private BlurPostProcess m_BlurOptimized;

    [Authored]
    private float m_ShowTime = 0.4f;

    [Authored]
    private Ease m_ShowEase = Ease.InOutQuad;

    /// <summary>All objects below this one stay sharp, unless they are listed.</summary>
    [Authored]
    private SceneObject m_VisualParent;

    [Authored]
    private string m_NonBlurLayer = "";

    [Authored]
    private List<SceneObject> m_ObjectsToLayerSwap = [];

    /// <summary>
    /// The layer each object had at Initialize, to which DeactivateBehavior returns it. Its keys
    /// are also the list of objects to swap.
    /// </summary>
    private readonly Dictionary<SceneObject, int> m_ObjectToLayerMap = [];
    private RenderTexture m_RenderTexture;
    /// <summary>
    /// Set only when this class made the mesh itself, so that Dispose doesn't destroy one that
    /// belongs to the renderer.
    /// </summary>
    private Mesh m_Sheet;
    private Material m_BackgroundMaterialCopy;
    private Tween m_Tween;
    /// <summary>
    /// Moved by the tween but not drawn by it: SetAlpha has to bring it to the material.
    /// </summary>
    private float m_TweenValue;

    // The camera that is switched off. Its objects can't be touched meanwhile.
    private Camera m_HiddenCamera;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BackgroundRenderer.SceneObject.SetActive(false);
        if (m_BackgroundRenderer is MeshRenderer sheet && !Alive(sheet.Mesh))
        {
            sheet.Mesh = m_Sheet = MakeSheet();
        }
        // A copy, because the texture and the alpha are changed at run time and would otherwise
        // show on everything that shares the material.
        m_BackgroundMaterialCopy = m_BackgroundRenderer.SharedMaterials[0].Copy();
        m_BackgroundRenderer.SharedMaterials[0] = m_BackgroundMaterialCopy;
        // The blur camera stays off and draws only when TakePicture asks it to.
        m_BlurCamera.ComponentEnabled = m_BlurOptimized.ComponentEnabled = false;
        SetSharp(false);
        SetAlpha(0);
        // A list that was filled by hand wins, and the search below the visual's parent is
        // skipped.
        if (m_ObjectsToLayerSwap.Count == 0)
        {
            GetAllRenderObjects();
        }
        foreach (var thing in m_ObjectsToLayerSwap)
        {
            m_ObjectToLayerMap.TryAdd(thing, thing.Layer);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // Swapped before the picture is taken, so that the blur camera already meets these objects
        // on their new layer.
        foreach (var thing in m_ObjectToLayerMap.Keys)
        {
            IfAlive(thing)?.Layer = Layers.NumberOf(m_NonBlurLayer);
        }
        TakePicture();
        HideTownFromFingers();
        // DeactivateBehavior has no call of its own that gives the touches back, so the return is
        // registered here.
        AtEnd(ShowTownToFingers);
        SetSharp(true);
        SetAlpha(0);
        m_BackgroundRenderer.SceneObject.SetActive(true);
        Fade(1);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        SetAlpha(m_TweenValue);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        foreach (var (thing, layer) in m_ObjectToLayerMap)
        {
            IfAlive(thing)?.Layer = layer;
        }
        // No picture means nothing is on show, so there is nothing to fade out.
        if (!Alive(m_RenderTexture))
        {
            return;
        }
        // The fade sets the alpha from its own updates instead of leaning on UpdateBehaviour. The
        // picture is released at the end, as the sheet still shows it until then.
        Fade(0).OnUpdated(() => SetAlpha(m_TweenValue)).OnCompleted(() =>
        {
            SetSharp(false);
            m_BackgroundRenderer.SceneObject.SetActive(false);
            ReleasePicture();
        });
    }

    public override void Dispose()
    {
        base.Dispose();
        // Stopped before the material is destroyed, since the fade's callbacks write to it.
        m_Tween?.Kill();
        ReleasePicture();
        Destroy(m_BackgroundMaterialCopy);
        Destroy(m_Sheet);
    }

    /// <summary>All that is drawn below the visual's parent stays sharp.</summary>
    public void GetAllRenderObjects()
    {
        m_ObjectsToLayerSwap.Clear();
        foreach (var renderer in IfAlive(m_VisualParent)?.GetComponentsInChildren<MeshRenderer>(includeInactive: true) ?? [])
        {
            if (!m_ObjectsToLayerSwap.Contains(renderer.SceneObject))
            {
                m_ObjectsToLayerSwap.Add(renderer.SceneObject);
            }
        }
    }

    // Two units high and wide, to be seen from the front.
    private static Mesh MakeSheet()
    {
        // Corners run from the lower left by way of the upper left, and two triangles share the
        // diagonal. TakePicture scales the sheet: with an aspect of 1.5 and an orthographic size
        // of 5 it becomes 15 wide and 10 high.
        var sheet = new Mesh
        {
            Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
            Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back],
            Triangles = [[0, 1, 2, 0, 2, 3]],
        };
        sheet.SetTexCoords(0, [new(0, 0, 0, 0), new(0, 1, 0, 0), new(1, 1, 0, 0), new(1, 0, 0, 0)]);
        return sheet;
    }

    private static void TakePlaceOf(Camera town, Camera other)
    {
        other.Transform.SetPose(town.Transform.Position, town.Transform.Rotation);
        (other.FieldOfView, other.Near, other.Far) = (town.FieldOfView, town.Near, town.Far);
    }

    private void TakePicture()
    {
        ReleasePicture();
        m_RenderTexture = new RenderTexture(Window.Width, Window.Height, "BlurScreenshotController");
        m_BlurCamera.Target = m_RenderTexture;
        m_BackgroundMaterialCopy.SetTexture(TextureKey, m_RenderTexture);
        // Without a living town camera both cameras keep the place they have, and the picture is
        // still taken.
        if (CameraManager.Existing?[CullingGroupHandler.GAMEPLAY_CAMERA_NAME] is { } town && Alive(town))
        {
            TakePlaceOf(town, m_BlurCamera);
            TakePlaceOf(town, m_GameplayCamera);
        }
        // Scaled to fill the picture, whatever its shape is.
        m_BackgroundRenderer.Transform.LocalScale = new Vector3(m_OrthoCamera.Aspect, 1, 1) * m_OrthoCamera.OrthographicSize;
        // The blur is on for this single render only, so the result is a still picture and costs
        // nothing in later frames.
        m_BlurOptimized.ComponentEnabled = true;
        m_BlurCamera.Render();
        m_BlurOptimized.ComponentEnabled = false;
    }

    private void HideTownFromFingers()
    {
        // Undoes an exchange left from an earlier trigger, so that the swap starts from the town's
        // camera again.
        ShowTownToFingers();
        if (TouchManager.Existing is { } touches && CameraManager.Existing?[CullingGroupHandler.GAMEPLAY_CAMERA_NAME] is { } town && touches.HasCamera(town))
        {
            m_HiddenCamera = town;
            touches.RemoveCamera(town);
            touches.AddCamera(m_GameplayCamera);
        }
    }

    private void ShowTownToFingers()
    {
        // Does nothing when no exchange was made, and clearing the field lets it be called
        // repeatedly.
        if (Alive(m_HiddenCamera))
        {
            TouchManager.Existing?.RemoveCamera(m_GameplayCamera);
            TouchManager.Existing?.AddCamera(m_HiddenCamera);
        }
        m_HiddenCamera = null;
    }

    private Tween Fade(float value)
    {
        m_Tween?.Kill();
        // Starts from the present value, so a fade that is broken off at 0.6 goes on from 0.6 and
        // doesn't jump.
        return m_Tween = Tweens.To(() => m_TweenValue, to => m_TweenValue = to, value, m_ShowTime).WithEase(m_ShowEase).WithTarget(this);
    }

    /// <summary>
    /// Only the alpha is replaced, and the colour set in the material stays.
    /// </summary>
    private void SetAlpha(float alpha) => m_BackgroundMaterialCopy.SetColor(ColorKey, m_BackgroundMaterialCopy.GetColor(ColorKey).WithAlpha(alpha));

    private void SetSharp(bool isOn) => m_GameplayCamera.ComponentEnabled = m_OrthoCamera.ComponentEnabled = isOn;

    private void ReleasePicture()
    {
        Destroy(m_RenderTexture);
        m_RenderTexture = null;
    }
}
