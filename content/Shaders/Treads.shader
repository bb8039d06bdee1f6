// The belt of a vehicle on tracks: bars of rubber that run round with the offset of the picture.
color _Color #34383f
color _Bars #6a717d
texture _MainTex white
// In metres: where the wheels stand, before and behind the middle, how high, and how thick they are with the belt.
float _Apart 0.95
float _High 0.42
float _Radius 0.445
// On one metre; all of them fit on the belt.
float _Often 6.064

surface:
void surface(inout Surface s)
{
    float up = v_local.y - _High;
    float beyond = abs(v_local.z) - _Apart;
    float round = 3.14159 * _Radius;
    float along = beyond > 0.0
        ? (v_local.z > 0.0 ? _Apart + _Radius * atan(beyond, up) : 3.0 * _Apart + round + _Radius * atan(beyond, -up))
        : (up > 0.0 ? v_local.z : 2.0 * _Apart + round - v_local.z);
    s.color = mix(_Color.rgb, _Bars.rgb, smoothstep(0.2, 0.26, abs(fract(along * _Often - _MainTex_ST.z) - 0.5)));
    s.sheen = 0.1;
    s.rim = 0.3;
}
