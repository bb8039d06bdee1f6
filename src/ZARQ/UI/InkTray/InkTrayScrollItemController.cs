using ZARQ.UI.Widgets;

namespace ZARQ.UI;

/// <summary>The row of colours. It moves where there isn't room for all of them.</summary>
public class InkTrayScrollItemController : MomentumScrollItemController;
