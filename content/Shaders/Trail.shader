// What a flying thing leaves behind: bright along its middle, gone at its sides.
color _Color #ffffff
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    float side = 1.0 - abs(v_uv0.y * 2.0 - 1.0);
    s.color = mix(s.color * _Color.rgb, vec3(1.0), side * side * 0.5);
    s.alpha *= _Color.a * smoothstep(0.0, 0.6, side);
    s.lit = 0.0;
    s.haze = 0.0;
}
