// Small plants in autumn: their leaves have turned, what blooms blooms on.
like Plant

surface:
void surface(inout Surface s)
{
    float green = smoothstep(0.02, 0.16, s.color.g - max(s.color.r, s.color.b));
    float kind = sin(v_world.x * 0.7 + sin(v_world.z * 0.9) * 1.7) * 0.5 + 0.5;
    s.color = mix(s.color, mix(vec3(0.93, 0.74, 0.3), vec3(0.82, 0.42, 0.24), kind) * (0.5 + 0.75 * s.color.g), green * 0.85);
    likeSurface(s);
}
