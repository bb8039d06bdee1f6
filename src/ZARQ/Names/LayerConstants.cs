/*
 * Keeps the layer names in one place and turns them into numbers and masks through the engine's
 * own Layers class. A number names a single layer, as an object's layer does, while a mask is a
 * set of bits for filters, so the two must not be swapped. Nothing is stored: each property asks
 * the engine again whenever it is read.
 */
namespace ZARQ.Worlds;

/// <summary>The layers that the game's code asks for: their names, numbers and masks.</summary>
public static class LayerConstants
{
    public static class LayerNames
    {
        /// <summary>
        /// These texts are the keys of the engine's lookup, so a changed spelling here changes what
        /// both the number and the mask are looked up by.
        /// </summary>
        public const string DEFAULT = "Default";
        public const string UI = "UI";
        public const string TERRAIN = "Terrain";
        public const string OBSTACLES = "Obstacles";
        public const string COLLISION_DETECTION = "CollisionDetection";
        public const string DETECTION = "Detection";
        public const string VEHICLE = "Vehicle";
        public const string TOUCH_CAST_DETECTION = "TouchCastDetection";
        public const string CAMERA_ZONE_DETECTION = "CameraZoneDetection";
        public const string WATER = "Water";
        public const string KESTAN_PAYOFF = "KestanPayoff";
        public const string LOADING_SCREEN = "LoadingScreen";
        public const string ANIMATION_UI = "AnimationUI";
        public const string WORLD_MAP = "WorldMap";
        public const string WORLD_MAP_UI = "WorldMapUI";
    }

    public static class Layers
    {
        /// <summary>
        /// A property and not a constant, because the number is known only at run time. It
        /// therefore can't be used in a case label or an attribute.
        /// </summary>
        public static int DEFAULT => NumberOf(LayerNames.DEFAULT);
        public static int UI => NumberOf(LayerNames.UI);
        public static int TERRAIN => NumberOf(LayerNames.TERRAIN);
        public static int OBSTACLES => NumberOf(LayerNames.OBSTACLES);
        public static int COLLISION_DETECTION => NumberOf(LayerNames.COLLISION_DETECTION);
        public static int DETECTION => NumberOf(LayerNames.DETECTION);
        public static int VEHICLE => NumberOf(LayerNames.VEHICLE);
        public static int TOUCH_CAST_DETECTION => NumberOf(LayerNames.TOUCH_CAST_DETECTION);
        public static int CAMERA_ZONE_DETECTION => NumberOf(LayerNames.CAMERA_ZONE_DETECTION);
        public static int WATER => NumberOf(LayerNames.WATER);
        public static int KESTAN_PAYOFF => NumberOf(LayerNames.KESTAN_PAYOFF);
        public static int LOADING_SCREEN => NumberOf(LayerNames.LOADING_SCREEN);
        public static int ANIMATION_UI => NumberOf(LayerNames.ANIMATION_UI);
        public static int WORLD_MAP => NumberOf(LayerNames.WORLD_MAP);
        public static int WORLD_MAP_UI => NumberOf(LayerNames.WORLD_MAP_UI);

        /// <summary>
        /// The full name is needed, as plain Layers would mean the enclosing class here.
        /// </summary>
        private static int NumberOf(string name) => Engine.Objects.Layers.NumberOf(name);
    }

    /// <summary>Each mask is one bit, or a combination of them.</summary>
    public static class LayerMasks
    {
        /// <summary>
        /// Masks can be joined with the | operator to cover several layers, which numbers can't. UI
        /// and WATER have a number above but no mask in this class.
        /// </summary>
        public static int DEFAULT => Mask(LayerNames.DEFAULT);
        public static int TERRAIN => Mask(LayerNames.TERRAIN);
        public static int OBSTACLES => Mask(LayerNames.OBSTACLES);
        public static int COLLISION_DETECTION => Mask(LayerNames.COLLISION_DETECTION);
        public static int DETECTION => Mask(LayerNames.DETECTION);
        public static int VEHICLE => Mask(LayerNames.VEHICLE);
        public static int TOUCH_CAST_DETECTION => Mask(LayerNames.TOUCH_CAST_DETECTION);
        public static int CAMERA_ZONE_DETECTION => Mask(LayerNames.CAMERA_ZONE_DETECTION);
        public static int KESTAN_PAYOFF => Mask(LayerNames.KESTAN_PAYOFF);
        public static int LOADING_SCREEN => Mask(LayerNames.LOADING_SCREEN);
        public static int ANIMATION_UI => Mask(LayerNames.ANIMATION_UI);
        public static int WORLD_MAP => Mask(LayerNames.WORLD_MAP);
        public static int WORLD_MAP_UI => Mask(LayerNames.WORLD_MAP_UI);

        /// <summary>
        /// Plain Layers would find the sibling class above, which has no Mask method, hence the
        /// full name.
        /// </summary>
        private static int Mask(string name) => Engine.Objects.Layers.Mask(name);
    }
}
