using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.VFX;

namespace ZARQ.WorldObjects;

/// <summary>
/// A pot of paint. A touch chooses its colour. If it is pulled over the picture, it shows which piece it would fill, and fills that when it
/// is let go.
/// </summary>
public class ColorSelectionController : WorldObjectBaseController
{
    private const string MATERIAL_DUPLICATOR_GROUP = "ColorButton{0}";
    private const string DEFAULT_ANIMATION_TRIGGER = "Default";
    private const string SELECTED_ANIMATION_TRIGGER = "Selected";

    [Authored]
    private PaintingActivityController m_PaintingController;

    /// <summary>Shows the paint.</summary>
    [Authored]
    private Renderer m_ColorRenderer;

    [Authored]
    private Color m_Color = Color.White;

    [Authored]
    private Transform m_ColorSplashParent;

    [Authored]
    private OutlineEffect m_SelectedOutlineEffect;

    private AnimationController m_AnimationController;
    private MaterialDuplicator m_MaterialDuplicator;
    private WorldObjectDraggableBehaviour m_DraggableBehaviour;

    public Color SelectedColor => m_Color;

    [AliveOrNull]
    public Transform ColorSplashParent => m_ColorSplashParent;

    private string MaterialGroup => string.Format(CultureInfo.InvariantCulture, MATERIAL_DUPLICATOR_GROUP, InstanceId);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        m_AnimationController = worldObject.GetController<AnimationController>();
        m_DraggableBehaviour = worldObject.GetBehaviour<WorldObjectDraggableBehaviour>();
        if (Alive(m_DraggableBehaviour))
        {
            m_DraggableBehaviour.OnTouchBeganAction += SelectColor;
            m_DraggableBehaviour.OnMoved += HighlightHoveredPiece;
            m_DraggableBehaviour.OnTouchEndedAction += OnDragEnded;
        }
        if (m_MaterialDuplicator is not null && Alive(m_ColorRenderer))
        {
            m_ColorRenderer.Material = m_MaterialDuplicator.DuplicateMaterial(m_ColorRenderer.Material, MaterialGroup);
            m_ColorRenderer.Material.SetColor("_Color", m_Color);
        }
        if (Alive(m_SelectedOutlineEffect))
        {
            Locator.Get<HintService>()?.InitializeOutlineEffect(m_SelectedOutlineEffect);
        }
        DeselectColor();
    }

    public override void Dispose()
    {
        IfAlive(m_SelectedOutlineEffect)?.Dispose();
        m_MaterialDuplicator?.DeleteGroupMaterial(MaterialGroup);
        base.Dispose();
    }

    public void SelectColor(Vector2 screenPosition)
    {
        if (Alive(m_PaintingController))
        {
            m_PaintingController.CurrentColorController = this;
        }
        IfAlive(m_SelectedOutlineEffect)?.EnableEffect();
        IfAlive(m_AnimationController)?.SetTrigger(SELECTED_ANIMATION_TRIGGER);
    }

    public void HighlightHoveredPiece(Vector2 screenPosition) => CheckUserInput(screenPosition, colorPiece: false);

    public void OnDragEnded(Vector2 screenPosition) => CheckUserInput(screenPosition, colorPiece: true);

    public void DeselectColor()
    {
        IfAlive(m_SelectedOutlineEffect)?.DisableEffect();
        IfAlive(m_AnimationController)?.SetTrigger(DEFAULT_ANIMATION_TRIGGER);
    }

    private void CheckUserInput(Vector2 screenPosition, bool colorPiece)
    {
        if (Alive(m_PaintingController))
        {
            m_PaintingController.PaintingTouchableBehavior.CheckUserInput(screenPosition, colorPiece);
        }
    }
}
