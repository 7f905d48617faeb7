// Smooths the edges of a picture that needs no other finish.
uniform sampler2D _MainTex;
#include Smoothing

#pass Smooth
#fragment
void main() {
    color = smoothAt(uv);
}
