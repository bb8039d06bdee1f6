// Soft clay, coloured by its vertices. Their first coordinate says where it is polished as eyes and buttons are, the second where it shines by itself.
color _Color #ffffff
float _Brightness 1

surface:
void surface(inout Surface s)
{
    s.color *= _Color.rgb * _Brightness;
    s.alpha *= _Color.a;
    s.sheen = mix(0.10, 0.95, v_uv0.x);
    s.rim = mix(0.32, 0.5, v_uv0.x);
    s.glow = toLight(s.color) * 0.8 * v_uv0.y;
}
