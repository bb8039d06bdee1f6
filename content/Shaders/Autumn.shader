// Clay in autumn: whatever is green has turned yellow, orange or red, each plant in its own way. Firs, whose green is bluish, stay as they are.
like Sculpt

surface:
void surface(inout Surface s)
{
    float green = smoothstep(0.02, 0.16, s.color.g - max(s.color.r, s.color.b)) * step(s.color.b + 0.04, s.color.r);
    float kind = sin(v_world.x * 0.31 + sin(v_world.z * 0.43) * 1.7 + v_world.y * 0.5) * 0.5 + 0.5;
    vec3 leaf = mix(vec3(0.95, 0.7, 0.24), vec3(0.85, 0.36, 0.23), kind) * (0.55 + 0.75 * s.color.g) * _Color.rgb * _Brightness;
    s.color = mix(s.color, leaf, green);
    likeSurface(s);
}
