#include Picture

#pass Monochrome
#fragment
void main() {
    vec4 seen = texture(_MainTex, uv);
    color = vec4(vec3(brightness(seen.rgb)), seen.a);
}
