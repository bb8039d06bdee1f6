using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A surface to draw on: the chosen brush paints into its texture where a ray hits it.</summary>
public abstract class BaseDrawController : WorldObjectBaseController
{
    private const float Reach = 100;

    /// <summary>Whether the drawing is shown even if it is empty.</summary>
    [Authored]
    protected bool _isDrawRendererClear;

    [Authored, Needed]
    protected Renderer m_Renderer;

    /// <summary>The collider for the rays; nothing may lie before it. A <see cref="MeshCollider"/> without a mesh takes that of the renderer.</summary>
    [Authored, Needed]
    protected Collider m_Collider;

    [Authored]
    protected int m_LayerMask = -1;

    /// <summary>Worn as long as there is no drawing.</summary>
    [Authored]
    protected Material m_NonDrawMaterial;

    [Authored, Needed]
    protected Material m_DrawMaterial;

    [Authored]
    protected string m_RenderTexturePropertyName = "_PaintMap";

    /// <summary>How many dots it is wide and high.</summary>
    [Authored]
    protected int m_RenderTextureSize = 512;

    /// <summary>At 2 a brush leaves its own dots; below, it grows.</summary>
    [Authored]
    protected float m_BrushSize = 2;

    [Authored]
    protected Texture m_DefaultBrush;

    protected RenderTexture m_DrawTexture;
    protected bool m_IsDrawing;
    protected bool m_IsDrawingThisFrame;
    protected bool m_IsEmpty = true;
    protected Material m_DrawMaterialCopy;
    protected Material m_NonDrawMaterialCopy;
    protected bool m_IsActive;
    protected Texture m_ClearMap;
    protected Texture _currentBrush;
    protected Vector2 m_CurrentDrawingCoordinates = new(float.NaN, float.NaN);
    protected float _rotation;

    private readonly RayHit[] m_RaycastHits = new RayHit[5];

    /// <summary>One print of a brush, in dots from the bottom left.</summary>
    protected readonly record struct RectCreationData(float BrushSize, float PosX, float PosY, float RenderTextureHeight);

    /// <summary>Whether nothing has been drawn since it was made or wiped.</summary>
    public bool IsEmpty => m_IsEmpty;

    public bool IsActive => m_IsActive;

    /// <summary>The brush takes paint away.</summary>
    protected virtual bool Erases => false;

    protected virtual bool CannotDraw => !m_IsActive || !Alive(_currentBrush) || !Alive(m_DrawTexture);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (m_Collider is MeshCollider shape && !Alive(shape.Mesh) && m_Renderer is MeshRenderer seen)
        {
            shape.Mesh = seen.Mesh;
        }
        m_DrawMaterialCopy = m_DrawMaterial.Copy();
        if (!_isDrawRendererClear && Alive(m_NonDrawMaterial))
        {
            m_Renderer.Material = m_NonDrawMaterialCopy = m_NonDrawMaterial.Copy();
        }
        m_ClearMap = new Texture(1, 1) { Pixels = { [0] = new Color32(255, 255, 255, 0) } };
        if (_isDrawRendererClear)
        {
            CreateDrawTexture();
        }
        _currentBrush = m_DefaultBrush;
        SetActive(false, createOrDeleteDrawTexture: false);
    }

    public override void Dispose()
    {
        DeleteDrawTexture();
        Destroy(m_DrawMaterialCopy);
        Destroy(m_NonDrawMaterialCopy);
        Destroy(m_ClearMap);
        base.Dispose();
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (m_IsDrawing && !m_IsDrawingThisFrame)
        {
            OnStopDrawing();
        }
        m_IsDrawingThisFrame = false;
    }

    public virtual void SetActive(bool active, bool createOrDeleteDrawTexture)
    {
        m_IsActive = active;
        if (!createOrDeleteDrawTexture)
        {
            return;
        }
        if (active)
        {
            CreateDrawTexture();
        }
        else
        {
            DeleteDrawTexture();
        }
    }

    /// <summary>Wipes it.</summary>
    public virtual void ResetController(bool deleteDrawTexture, bool resetBrush)
    {
        if (Alive(m_DrawTexture))
        {
            if (deleteDrawTexture)
            {
                DeleteDrawTexture();
            }
            else
            {
                m_DrawTexture.Clear(m_ClearMap.Pixels[0]);
            }
            m_IsEmpty = true;
        }
        if (resetBrush)
        {
            _currentBrush = m_DefaultBrush;
        }
    }

    public void DrawOnRayHit(Ray ray)
    {
        m_IsDrawingThisFrame = false;
        var count = Queries.Ray(ray, m_RaycastHits, Reach, m_LayerMask);
        if (count > 0 && RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count) is var hit && hit.Collider == m_Collider)
        {
            OnDrawingPositionHit(hit);
        }
        System.Array.Clear(m_RaycastHits);
    }

    /// <summary>Leaves a print of the brush around a dot, counted from the bottom left.</summary>
    public void DrawTexture(RenderTexture renderTexture, float posX, float posY)
        => DrawBrushOnTexture(_currentBrush, new RectCreationData(m_BrushSize, posX, posY, renderTexture.Height));

    /// <summary>Replaces the drawing by a saved one.</summary>
    public void BlitSavedTexture(Texture texture)
    {
        if (!Alive(m_DrawTexture) || !Alive(texture))
        {
            return;
        }
        m_DrawTexture.Clear(m_ClearMap.Pixels[0]);
        m_DrawTexture.Paint(texture, new Vector2(m_DrawTexture.Width, m_DrawTexture.Height) / 2, new Vector2(m_DrawTexture.Width, m_DrawTexture.Height), 0, Color.White);
        m_IsEmpty = false;
    }

    protected virtual void DrawBrushOnTexture(Texture brushTexture, RectCreationData data)
    {
        // A turned brush turns about its upper left corner.
        var half = new Vector2(brushTexture.Width, brushTexture.Height) / data.BrushSize;
        var corner = new Vector2(data.PosX - half.X, data.PosY + half.Y);
        var (sin, cos) = System.MathF.SinCos(_rotation * Maths.RadiansPerDegree);
        var middle = corner + new Vector2(half.X * cos - half.Y * sin, -half.X * sin - half.Y * cos);
        m_DrawTexture.Paint(brushTexture, middle, half * 2, -_rotation, Color.White, Erases);
    }

    protected virtual void OnDrawing(Vector3 position) => (m_IsDrawing, m_IsDrawingThisFrame, m_IsEmpty) = (true, true, false);

    protected virtual void OnDrawingPositionHit(RayHit hit)
    {
        OnDrawing(hit.Point);
        DrawAt(hit.TexCoord2);
    }

    protected virtual void OnStopDrawing() => m_IsDrawing = m_IsDrawingThisFrame = false;

    /// <summary>False where it drew last.</summary>
    protected bool DrawAt(Vector2 coordinates)
    {
        if (coordinates == m_CurrentDrawingCoordinates)
        {
            return false;
        }
        m_CurrentDrawingCoordinates = coordinates;
        if (!CannotDraw)
        {
            DrawTexture(m_DrawTexture, coordinates.X * m_RenderTextureSize, coordinates.Y * m_RenderTextureSize);
        }
        return true;
    }

    private void CreateDrawTexture()
    {
        if (Alive(m_DrawTexture))
        {
            return;
        }
        m_DrawTexture = new RenderTexture(m_RenderTextureSize, m_RenderTextureSize, "Drawing");
        m_DrawTexture.Clear(m_ClearMap.Pixels[0]);
        m_DrawMaterialCopy.SetTexture(m_RenderTexturePropertyName, m_DrawTexture);
        m_Renderer.Material = m_DrawMaterialCopy;
    }

    private void DeleteDrawTexture()
    {
        if (!Alive(m_DrawTexture))
        {
            return;
        }
        if (!_isDrawRendererClear && Alive(m_NonDrawMaterialCopy) && Alive(m_Renderer))
        {
            m_Renderer.Material = m_NonDrawMaterialCopy;
        }
        m_DrawMaterialCopy.SetTexture(m_RenderTexturePropertyName, _isDrawRendererClear ? m_ClearMap : null);
        Destroy(m_DrawTexture);
        m_DrawTexture = null;
    }
}
